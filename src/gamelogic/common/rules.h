// What a "?" tells: a rule under the other with their numbers in the margin, as <rules/> in a layout.
#pragma once
#include <string_view>

class Node;

// Each line of the text is a rule, "2. …", or words that stand before them.
void showRules(Node& column, std::string_view text, float size = 24);
