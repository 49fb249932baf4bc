// What a program is asked for on its command line.
#pragma once
#include <climits>
#include <string_view>

// The whole number that an option is given. One that is none, or lies outside of these bounds, ends the program with a
// word on why: it would do something else than it was asked for.
int optionNumber(std::string_view option, std::string_view given, int least = 1, int most = INT_MAX);
[[noreturn]] void refuseOption(std::string_view why);
