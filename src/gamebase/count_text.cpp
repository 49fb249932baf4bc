/*
 * Turns numbers into the short texts that players read. Amounts of money and damage pass through a
 * table of steps in `shortened` and end in `grouped`, which sets the digit marks of the language;
 * in Chinese, large sums of money take a text that counts ten thousands instead. The overloads for
 * text ask `ifPlain` first whether there is a number to format at all. Numerals come from the
 * string table, by their offset from a fixed id.
 */
#include "gamebase/count_text.h"

#include <algorithm>
#include <cstdio>

#include "gamebase/language.h"
#include "gamebase/text.h"

namespace {
// From how large on, what one unit is worth, and its letter.
struct Step {
  double from, unit;
  const char* letter;
};
// The largest step has to come first, since `shortened` takes the first one that the count
// reaches. The start and the unit are separate: 2,345,678 is below the first start and so becomes
// "2,345K", while 9,999,999 becomes "9M".
constexpr Step moneySteps[] = {{9'999'999, 1e6, "M"}, {99'999, 1e3, "K"}};
constexpr Step money2Steps[] = {{1'000'000, 1e6, "M"}, {10'000, 1e3, "K"}};
constexpr Step hurtSteps[] = {{1e10, 1e9, "G"}, {1e7, 1e6, "M"}, {1e5, 1e3, "K"}};

// Sets the marks from the right, so those already set don't move the places still to come: 1234567
// becomes "1234,567" and then "1,234,567". The search starts behind a minus, which keeps "-123"
// free of a mark, and ends at the first character that is no digit, so decimals are left alone.
std::string grouped(double count) {
  std::string digits = fillText("%s", count);
  const size_t first = count < 0, end = std::min(digits.find_first_not_of("0123456789", first), digits.size());
  for (size_t at = end; at > first + 3;) digits.insert(at -= 3, getLanguageDigitGroupMark());
  return digits;
}

// Rounds down, so a player is never shown more than there is. Negative counts reach no step and
// are written in full.
std::string shortened(double count, std::span<const Step> steps) {
  for (const Step& step : steps)
    if (count >= step.from) return grouped(std::floor(count / step.unit)) + step.letter;
  return grouped(count);
}
// For 123,456 the Chinese text gets 12, the whole ten thousands.
std::string money(double count, double chineseFrom, std::span<const Step> steps) {
  return isLanguageZh() && count >= chineseFrom ? text(10644, std::floor(count / 1e4)) : shortened(count, steps);
}

// A share stays as it is, and so does what has been written for the player already.
template <std::string (*format)(double)>
std::string ifPlain(std::string_view count) {
  // The "e" and the "+" let numbers such as "1e+07" through. The slash in "3/10" makes a text stay
  // as it is.
  const bool isPlain = count.find_first_not_of("0123456789.-+e") == count.npos;
  return isPlain ? format(toNumber(count)) : std::string(count);
}
}  // namespace

std::string formatMoney(double count) { return money(count, 100'000, moneySteps); }
std::string formatMoney(std::string_view count) { return ifPlain<formatMoney>(count); }
std::string formatMoney2(double count) { return money(count, 10'000, money2Steps); }
std::string formatMoney2(std::string_view count) { return ifPlain<formatMoney2>(count); }
std::string formatBossHurt(double count) { return shortened(count, hurtSteps); }

std::string foramatCurrency(double count) { return grouped(std::floor(count)); }
std::string foramatCurrency(std::string_view count) { return ifPlain<foramatCurrency>(count); }

std::string fixedText(double value, int decimals) {
  // The largest double has 309 digits before its point, so this holds any value with its sign and
  // up to 88 decimals. Longer output is cut off by `snprintf`, not written past the end.
  char buffer[400];
  std::snprintf(buffer, sizeof buffer, "%.*f", decimals, value);
  const TextArg number(buffer, true);
  return fillText("%s", std::span(&number, 1));
}

// Only the last four digits are shown: 10023 becomes "S-23".
std::string setServerString(int serverId) { return "S-" + numText(serverId % 10'000); }

// Ten has a numeral of its own and must be caught before the check for whole tens. Then 20 uses
// the pattern for whole tens with 2, 15 the pattern for the teens with 5 alone, and 23 the full
// pattern with 2 and 3.
std::string getNumberBig(int number) {
  if (!isLanguageZh() || number < 1 || number > 99) return numText(number);
  const auto numeral = [](int digit) -> const std::string& { return getStringTable(10629 + digit); };
  const int tens = number / 10, units = number % 10;
  if (number <= 10) return numeral(number);
  if (units == 0) return text(10641, numeral(tens));
  return tens == 1 ? text(10642, numeral(units)) : text(10643, numeral(tens), numeral(units));
}
std::string changeRoman(int number) { return number >= 1 && number <= 10 ? getStringTable(11801 + number) : ""; }
// A single event needs no number. The place counts from 0 and the numerals from 1, so index 0
// gives I.
std::string getOperateTitleRoman(int count, int index) {
  return count > 1 ? (isLanguageZh() ? "" : " ") + changeRoman(index + 1) : "";
}
