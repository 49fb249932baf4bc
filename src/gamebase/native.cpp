/*
 * Tells the platform, the system's name and the language of the device, keeps short notes by key,
 * opens web addresses and remembers that the game is to end. The platform is settled when the
 * program is built, the language is asked for at each call. Notes and the exit flag live in memory
 * only.
 */
#include "gamebase/native.h"

#include <SDL_events.h>
#include <SDL_locale.h>
#include <SDL_misc.h>
#include <SDL_stdinc.h>

#include <cstdlib>
#include <map>
#include <memory>

#include "engine/log.h"

namespace {
// std::less<> lets find take a string_view without making a string of it.
std::map<std::string, std::string, std::less<>> notes;
bool exiting = false;
}  // namespace

std::string_view getTargetPlatform() {
#if defined(__ANDROID__)
  return TARGET_PLATFORM_ANDROID;
#elif defined(__APPLE__) && TARGET_OS_IPHONE
  return TARGET_PLATFORM_IOS;
#else
  return TARGET_PLATFORM_WIN32;
#endif
}

std::string getSystemName() {
#if defined(__linux__) && !defined(__ANDROID__)
  return "linux";
#elif defined(__APPLE__) && !TARGET_OS_IPHONE
  return "macos";
#else
  return std::string(getTargetPlatform());
#endif
}

std::string getPhoneInfoEx() {
#if defined(__linux__) && !defined(__ANDROID__)
  // SDL asks LANG alone. Without any of them the system speaks "C", which is English.
  std::string_view locale;
  // A variable that is set but empty doesn't count. "fr_CA.UTF-8" is cut to "fr_CA" and gives
  // "fr|fr_CA"; "C.UTF-8" is cut to "C" and gives "en|en".
  for (const char* name : {"LANG", "LC_MESSAGES", "LC_ALL"})  // the last one wins
    if (const char* set = std::getenv(name); set && *set) locale = set;
  locale = locale.substr(0, locale.find_first_of(".@"));
  if (locale.empty() || locale == "C" || locale == "POSIX") locale = "en";
  return std::string(locale.substr(0, locale.find('_'))) + "|" + std::string(locale);
#else
  // SDL hands over the list, which has to be freed with SDL_free. Only its first entry, the most
  // preferred one, is used.
  const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> locales(SDL_GetPreferredLocales(), &SDL_free);
  if (!locales || !locales->language) return {};
  const std::string language = locales->language;
  // Without a country both halves are the same: "fr|fr".
  return language + "|" + language + (locales->country ? "_" + std::string(locales->country) : "");
#endif
}

std::string getStringValueByKey(std::string_view key) {
  const auto found = notes.find(key);
  return found == notes.end() ? std::string() : found->second;
}
void setStringValueByKey(std::string_view key, std::string value) { notes[std::string(key)] = std::move(value); }
void delStringValueByKey(std::string_view key) {
  if (const auto found = notes.find(key); found != notes.end()) notes.erase(found);
}

bool openUrl(const std::string& url) {
  // The system opens whatever it is given: files and programs, too.
  const bool allowed = url.starts_with("https://") || url.starts_with("http://");
  if (!allowed) {
    warn("address not opened: " + url.substr(0, 80));
    return false;
  }
  return SDL_OpenURL(url.c_str()) == 0;
}

// Only raises the flag: whoever runs the game has to ask isExiting and stop.
void exitGame() { exiting = true; }
bool isExiting() { return exiting; }
