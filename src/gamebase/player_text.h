// What players write for others to see.
#pragma once
#include <string>
#include <string_view>

#include "engine/random.h"
#include "gamebase/language.h"

// Only letters, digits, "_", blanks and Chinese characters stay.
struct FilteredText {
  std::string text;
  bool changed = false;
};
FilteredText filter_spec_chars(std::string_view text);
// "_" and blanks go as well: what is left is checked for sensitive words.
std::string filter_spec_chars_2(std::string_view text);

// Without quotes, backslashes and sensitive words, in whatever case.
bool isValidText(std::string_view text);
// Only those signs, and no sensitive word among them: for names, and for what is said in public.
bool isFitText(std::string_view text);
// Every sensitive word as so many "*" as it has bytes.
std::string repValidText(std::string_view text);

// A name for a new player. It passes all of the above.
std::string randomName(Random& random = commonRandom(), ELanguageType language = g_eLanguage);
