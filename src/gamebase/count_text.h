// Counts, ranks and numerals as players read them.
#pragma once
#include <string>
#include <string_view>

#include "engine/number_text.h"

// Digits are grouped as the language does it.
// Short forms of large counts: "24,300", "2,345K", "9M", ten thousands in Chinese. A text that is no plain number, such
// as "3/10" or "24,300", stays as it is.
std::string formatMoney(double count);
std::string formatMoney(std::string_view count);
std::string formatMoney2(double count);  // shortened from ten thousand on
std::string formatMoney2(std::string_view count);
std::string formatBossHurt(double count);  // "23G", the same in every language

std::string foramatCurrency(double count);  // "2,345,678"
std::string foramatCurrency(std::string_view count);
// "3/10"
inline std::string outOf(std::string_view count, std::string_view most) {
  return std::string(count).append("/").append(most);
}
template <class Count, class Most>
requires std::is_arithmetic_v<Count> && std::is_arithmetic_v<Most> std::string outOf(Count count, Most most) {
  return outOf(numText(double(count)), numText(double(most)));
}
// That many decimals, always: fixedText(2.0 / 3, 1) is "0.7".
std::string fixedText(double value, int decimals);

std::string setServerString(int serverId);  // "S-23"

std::string getNumberBig(int number);  // 1 to 99 in Chinese numerals, in Chinese only
std::string changeRoman(int number);   // I to X, else nothing
// Tells apart the titles of `count` events of one kind; `index` is the place among them, from 0.
std::string getOperateTitleRoman(int count, int index);
