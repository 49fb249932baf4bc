// The keys of an exported figure's sequences.
#pragma once
#include <functional>
#include <vector>

#include "engine/json.h"
#include "engine/skeleton_data.h"

// How a value gets from key to key: anywhere between them, or past them too, as curves may swing; or all at once.
enum class Way { Swings, Between, Steps };

using ValueOf = std::function<float(const Json& key, float before)>;

float timeOf(const Json& key);
// Curves become straight pieces. What a file says of a value begins with its first key: until then it is as at rest.
std::vector<Curve::Key> readKeys(const json::array& list, float rest, Way way, const ValueOf& valueOf);
