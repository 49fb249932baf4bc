// How long the season still lasts, or one of its draws.
#pragma once
#include <string>

std::string seasonCountdown(int drawType = 0);
