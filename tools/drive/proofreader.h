// Reads a window as a player would.
#pragma once
#include <string>
#include <vector>

#include "engine/node.h"

// A line for each text in sight that is cut off, breaks a word, leaves its box or the screen, shows a key or a
// placeholder, or is Chinese in another language; and one for each button that does nothing.
std::vector<std::string> proofread(Node& window);

// A line for each button in sight of which a good part lies beyond the edge of the screen or under something else that
// takes its touches. What scrolls is left out.
std::vector<std::string> outOfReach(Node& window);

// A text without its clocks: "Ends in 3h" stays as it is while time passes.
std::string withoutTimes(const std::string& text);
