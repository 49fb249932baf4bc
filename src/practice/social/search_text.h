// What people type, as one compares it: without capitals and accents, and Chinese in one script.
#pragma once
#include <string>
#include <string_view>

std::string searchText(std::string_view typed);
inline bool holdsText(std::string_view text, std::string_view part) {
  return searchText(text).find(searchText(part)) != std::string::npos;
}
// Each word and each sign between blanks, and without the s of a plural: " any gem ? " holds " gem ".
std::string searchWords(std::string_view typed);
