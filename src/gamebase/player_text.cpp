/*
 * Filters and checks what players write, and makes up names from lists for each language. Checks
 * for sensitive words work on lowered text against a list that is lowered as well. Word and name
 * lists are read when first needed and then kept, so later changes to the files have no effect on
 * a running game.
 */
#include "gamebase/player_text.h"

#include "engine/files.h"
#include "engine/font.h"
#include "engine/log.h"
#include "engine/strings.h"
#include "gamebase/language.h"
#include "gamebase/record.h"

namespace {
// Setting bit 32 turns a capital into its small letter: 0x41 "A" becomes 0x61 "a".
bool isLetterOrDigit(char32_t c) { return (c >= U'0' && c <= U'9') || ((c | 32) >= U'a' && (c | 32) <= U'z'); }
bool isIdeograph(char32_t c) { return c >= 0x4e00 && c <= 0x9fa5; }

std::string filtered(std::string_view text, std::u32string_view alsoKept) {
  std::string out;
  while (!text.empty()) {
    const char32_t c = nextCharacter(text);
    if (isLetterOrDigit(c) || isIdeograph(c) || alsoKept.find(c) != alsoKept.npos) appendUtf8(out, c);
  }
  return out;
}

const std::vector<std::string>& sensitiveWords() {
  static const auto words = [] {
    auto read = fromJson<std::vector<std::string>>(readJson("config/qn_sensitive.json"));
    if (read.empty()) warn("no list of sensitive words");
    // An empty word is found everywhere: isValidText would refuse every text, and the loop in
    // repValidText would never move on.
    std::erase(read, "");
    for (std::string& word : read) word = lowered(std::move(word));
    return read;
  }();
  return words;
}

struct NameLists {
  std::vector<std::string> firstName, lastName;
  FIELDS(firstName, lastName)
};
// A list that came out empty is kept too, so its file is not tried again. References stay valid
// when other languages are added, as std::map doesn't move its entries.
const NameLists& nameLists(ELanguageType language) {
  static std::map<std::string_view, NameLists> loaded;
  const auto [found, isNew] = loaded.try_emplace(getLanguageRandomName(language));
  if (isNew) found->second = fromJson<NameLists>(readJson(std::string(found->first) + ".json"));
  return found->second;
}
}  // namespace

FilteredText filter_spec_chars(std::string_view text) {
  std::string kept = filtered(text, U"_ ");
  // Characters are only dropped, so comparing the sizes is enough.
  const bool changed = kept.size() != text.size();
  return {std::move(kept), changed};
}
std::string filter_spec_chars_2(std::string_view text) { return filtered(text, U""); }

bool isValidText(std::string_view text) {
  if (text.find_first_of("'\"\\") != text.npos) return false;
  const std::string low = lowered(std::string(text));
  return std::none_of(sensitiveWords().begin(), sensitiveWords().end(),
                      [&](const std::string& word) { return low.find(word) != low.npos; });
}

// The second check runs without "_" and blanks, so that a word can't be hidden by splitting it:
// "b_a d" is looked up as "bad".
bool isFitText(std::string_view text) {
  return !filter_spec_chars(text).changed && isValidText(filter_spec_chars_2(text));
}

// Places found in the lowered copy are used in the original, so both must have the same length in
// bytes. Both get the asterisks, which keeps later words from matching inside a masked one.
std::string repValidText(std::string_view text) {
  std::string out(text), low = lowered(out);
  for (const std::string& word : sensitiveWords())
    for (size_t at = 0; (at = low.find(word, at)) != low.npos; at += word.size()) {
      low.replace(at, word.size(), word.size(), '*');
      out.replace(at, word.size(), word.size(), '*');
    }
  return out;
}

std::string randomName(Random& random, ELanguageType language) {
  const NameLists& names = nameLists(language);
  if (names.firstName.empty() || names.lastName.empty()) return {};
  constexpr ELanguageType joining[] = {ELanguageType::zh_cn, ELanguageType::zh_tw, ELanguageType::vi};
  const bool joined = std::ranges::find(joining, language) != std::end(joining);
  // Drawn in a statement of its own, because the operands of + have no fixed order: the same seed
  // gives the same name.
  const std::string& first = oneOf(names.firstName, random);
  return first + (joined ? "" : " ") + oneOf(names.lastName, random);
}
