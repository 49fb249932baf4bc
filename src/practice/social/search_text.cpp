/*
 * Brings typed text into a form that can be compared: searchText settles script, capitals and
 * accents, and searchWords cuts its result into words.
 */
#include "practice/social/search_text.h"

#include "engine/font.h"
#include "gamebase/traditional.h"

namespace {
char32_t plainLetter(char32_t letter) {
  constexpr std::string_view kWithoutAccents = "aaaaaaaceeeeiiiidnooooo/ouuuuypy";  // from U+00E0 on
  // Capitals lie 0x20 below their small letters, in Latin-1 too: 0xC9 becomes 0xE9, whose place 9
  // in the table gives e.
  if ((letter >= 'A' && letter <= 'Z') || (letter >= 0xC0 && letter < 0xDF)) letter += 0x20;
  return letter >= 0xE0 && letter <= 0xFF ? char32_t(kWithoutAccents[letter - 0xE0]) : letter;
}
}  // namespace

std::string searchText(std::string_view typed) {
  const std::string oneScript = toTraditional(std::string(typed));
  std::string plain;
  for (std::string_view rest = oneScript; !rest.empty();) appendUtf8(plain, plainLetter(nextCharacter(rest)));
  return plain;
}

std::string searchWords(std::string_view typed) {
  const std::string plain = searchText(typed);
  std::string words = " ", word;
  // Runs before and after each sign, so that a sign stands alone: "gems?" gives " gem ? ". A lone
  // s is kept, and an empty word adds no second blank.
  const auto endWord = [&] {
    if (word.size() > 1 && word.ends_with('s')) word.pop_back();
    if (!word.empty()) words += std::exchange(word, {}) + " ";
  };
  for (std::string_view rest = plain; !rest.empty();) {
    const char32_t character = nextCharacter(rest);
    const bool isLetter = (character >= 'a' && character <= 'z') || (character >= '0' && character <= '9');
    if (!isLetter) endWord();
    if (character != ' ') appendUtf8(word, character);
    if (!isLetter) endWord();
  }
  endWord();
  return words;
}
