// Numbers as texts and back, the same way for players, logs, files and messages.
#pragma once
#include <string>
#include <string_view>

// The shortest form with at most 14 significant digits: 7, 0.07, 1e+20. Whole numbers below 2^63 are exact.
std::string numText(double value);
std::string numText(long long value);
inline std::string numText(int value) { return numText(static_cast<long long>(value)); }

// The number that a text denotes, hexadecimal after "0x"; 0 when it denotes none. Never fails.
double toNumber(std::string_view text);
// toNumber, rounded to the nearest whole number, halves upwards, kept within the range of int.
int toInt(std::string_view text);
int roundToInt(double value);
