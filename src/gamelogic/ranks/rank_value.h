#pragma once
#include <string>

// What a player has reached in that kind of ranking, as it is read: "3-12" for a stage, "1,420,650" for a fight value.
std::string rankValueText(int kind, double value);
