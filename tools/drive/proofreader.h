// Reads a window as a player would.
#pragma once
#include <string>
#include <vector>

#include "engine/node.h"

// A line for each text in sight that is cut off, breaks a word, leaves its box or the screen, shows a key or a
// placeholder, or is Chinese in another language.
std::vector<std::string> proofread(Node& window);
