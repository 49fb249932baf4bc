/*
 * Turns numbers into text and text into numbers without ever failing: what is not a number becomes
 * 0. toInt chains toNumber and roundToInt.
 */
#include "engine/number_text.h"

#include <charconv>
#include <climits>
#include <cmath>
#include <cstdio>

#include "engine/strings.h"

std::string numText(long long value) { return std::to_string(value); }

std::string numText(double value) {
  if (std::isnan(value)) return "0";
  // Whole numbers go through long long because "%.14g" would shorten them: 100000000000001 would
  // come out as 1e+14.
  if (value == std::floor(value) && std::abs(value) < 1e15) return numText(static_cast<long long>(value));
  char buffer[40];
  return {buffer, static_cast<size_t>(std::snprintf(buffer, sizeof buffer, "%.14g", value))};
}

double toNumber(std::string_view text) {
  text = trim(text);
  if (text.empty()) return 0;
  const bool negative = text.front() == '-';
  if (negative || text.front() == '+') text.remove_prefix(1);
  double value = 0;
  std::from_chars_result result{};
  if (text.starts_with("0x") || text.starts_with("0X")) {
    unsigned long long whole = 0;
    result = std::from_chars(text.data() + 2, text.data() + text.size(), whole, 16);
    value = static_cast<double>(whole);
  } else if (!text.empty() && (text.front() == '.' || isDigit(text.front()))) {
    result = std::from_chars(text.data(), text.data() + text.size(), value);
  } else {
    return 0;  // "nan" and "inf" are no numbers here
  }
  // The whole text must be used up and fit: "12px" and "1e999" both give 0.
  if (result.ec != std::errc() || result.ptr != text.data() + text.size()) return 0;
  return negative ? -value : value;
}

int roundToInt(double value) {
  if (std::isnan(value)) return 0;
  // 2.5 becomes 3 and -2.5 becomes -2. The limits are checked before the cast, which is undefined
  // for values outside int.
  const double rounded = std::floor(value + 0.5);
  return rounded <= INT_MIN ? INT_MIN : rounded >= INT_MAX ? INT_MAX : static_cast<int>(rounded);
}

int toInt(std::string_view text) { return roundToInt(toNumber(text)); }
