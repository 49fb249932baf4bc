/*
 * Settles which language the player reads and derives from it the text folder, font, size
 * correction and digit mark. At the start initLanguageConfig takes the saved number or guesses
 * from the device, and both lead through setLanguageConfig, the one place that changes the shared
 * values. The other functions answer from those values or from the table of languages, which is
 * indexed by the enum's number less one.
 */
#include "gamebase/language.h"

#include <iterator>

#include "engine/files.h"
#include "engine/font_file.h"
#include "engine/number_text.h"
#include "engine/settings.h"

namespace {
// Characters that languages share are drawn a little differently in each; quotes and apostrophes are as wide as a
// Chinese character in the Chinese faces alone.
enum FontFace { Japanese, Korean, Simplified, Traditional };

struct Language {
  std::string_view folder, deviceCode;
  FontFace face = Japanese;
  std::string_view digitGroupMark = ",";  // of the texts, once there are any
};
constexpr std::string_view kFixedBlank = "\u00a0";
// In the order of ELanguageType.
constexpr Language languages[] = {
    {"chinese", "", Simplified},
    {"chinese", "", Traditional},
    {"english", "en"},
    {"english", ""},
    {"vietnam", "vi", Japanese, "."},
    {"indonesia", "id", Japanese, "."},
    {"japan", "ja"},
    {"korea", "ko", Korean},
    {"thai", "th"},
    {"russian", "ru", Japanese, kFixedBlank},
    {"german", "de", Japanese, "."},
    {"french", "fr", Japanese, kFixedBlank},
    {"spanish", "es", Japanese, "."},
    {"portuguese", "pt", Japanese, "."},
    {"", ""},
};
// A saved number of a later or broken version names no language: it reads English.
constexpr Language unknownLanguage{"", ""};

constinit ELanguageType current = ELanguageType::zh_tw;
constinit int fontSizeAdd = 0;
constinit std::string_view digitGroupMark = ",";

const Language& row(ELanguageType language = current) {
  // Number 0 becomes the largest size_t when one is taken away, so it fails the range check just
  // as a number past the end does, and both get unknownLanguage.
  const auto index = static_cast<size_t>(language) - 1;
  return index < std::size(languages) ? languages[index] : unknownLanguage;
}

ELanguageType deviceLanguage(std::string_view phoneInfo) {
  if (phoneInfo.empty()) return ELanguageType::zh_cn;
  const size_t bar = phoneInfo.find('|');
  const std::string_view code = phoneInfo.substr(0, bar);
  if (code == "zh") {
    std::string_view locale = bar == phoneInfo.npos ? "" : phoneInfo.substr(bar + 1);
    locale = locale.substr(0, locale.find('|'));
    // "zh|zh_CN" and "zh|zh-Hans-CN" read simplified; any other locale, or none, reads
    // traditional.
    const bool simplified = locale.find("zh_CN") != locale.npos || locale == "zh-Hans-CN";
    return simplified ? ELanguageType::zh_cn : ELanguageType::zh_tw;
  }
  if (code == "in") return ELanguageType::id;  // the older code of Indonesian
  // Some rows have no device code, so an empty code must not be compared: "|en_US" would otherwise
  // match the first row and read Chinese instead of English.
  for (size_t i = 0; i < std::size(languages); ++i)
    if (!code.empty() && code == languages[i].deviceCode) return static_cast<ELanguageType>(i + 1);
  return ELanguageType::en;
}
}  // namespace

// Others read through these const references, so they see each change at once but can't make one.
constinit const ELanguageType& g_eLanguage = current;
constinit const int& g_FontSizeAdd = fontSizeAdd;

// current has to be set first, because row() and getLanguageFontName() below read it.
void setLanguageConfig(ELanguageType language) {
  current = language;
  fontSizeAdd = language == ELanguageType::ru ? -2 : 0;
  // Numbers follow the texts that are really shown: German without a string table reads English
  // and so writes 8,650, not 8.650.
  digitGroupMark = row(isLanguageShipped(language) ? language : ELanguageType::en).digitGroupMark;
  setFontFace(Font::Text, row().face);
  setOwnFont(resourcePath("res/" + std::string(getLanguageFontName())));
  setConfigValue("gamelanguage", int(language));
}

void initLanguageConfig(std::string_view phoneInfo) {
  const int number = toInt(getConfigValue("gamelanguage"));
  // Zero stands for no saved choice. A guess from the device is saved as well, so later starts no
  // longer ask the device.
  setLanguageConfig(number != 0 ? static_cast<ELanguageType>(number) : deviceLanguage(phoneInfo));
}

std::string_view getLanguageKey() {
  // A number that the enum does not name yields an empty key and is reported as "zh_tw".
  const std::string_view key = enumName<ELanguageType>(current);
  return key.empty() ? "zh_tw" : key;
}
std::string_view getLanguageFolder(ELanguageType language) { return row(language).folder; }
bool isLanguageShipped(ELanguageType language) {
  return resourceExists("config/language/" + std::string(row(language).folder) + "/stringtable.json");
}
std::string_view getLanguageDigitGroupMark() { return digitGroupMark; }
std::string_view getLanguageFontName() {
  return current == ELanguageType::zh_tw ? "ui/font/mxft_fan.ttf" : "ui/font/mxft.ttf";
}
std::string_view getLanguageRandomName(ELanguageType language) {
  switch (language) {
    case ELanguageType::zh_cn:
      return "config/language/random_name_chinese";
    case ELanguageType::zh_tw:
      return "config/language/random_name_traditional";
    case ELanguageType::vi:
      return "config/language/random_name_vietnam";
    default:
      return "config/language/random_name_english";
  }
}

bool isLanguageZh() { return current == ELanguageType::zh_cn || current == ELanguageType::zh_tw; }
bool isLanguageLong() { return !isLanguageZh() && current != ELanguageType::ja && current != ELanguageType::ko; }
