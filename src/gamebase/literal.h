// Values written as text in data tables: "{130,430}", "{x=1, ['名']=\"a\"}". Reading them never runs anything.
#pragma once
#include <string_view>

#include "engine/json.h"

// Null for "nil", an empty list for what is no literal. A list whose places are 1, 2, 3 ... comes as a JSON list, any
// other as a record with its keys as texts.
Json unserializeValue(std::string_view text);
// The same with "[" and "]" read as "{" and "}".
Json parseStr2Table(std::string_view text);
