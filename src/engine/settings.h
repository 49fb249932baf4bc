// The device's settings: texts under keys that outlive the program. Only their owner can read the file.
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <utility>

#include "engine/number_text.h"
#include "engine/protect.h"

class Settings {
 public:
  explicit Settings(std::string path);
  ~Settings();
  Settings(const Settings&) = delete;

  const std::string& get(std::string_view key) const;  // "" for an unset key
  void set(std::string_view key, std::string value);
  void clear() { changed_ |= !std::exchange(values_, {}).empty(); }  // as on a new device
  // Changes are written together, once a frame and at the end.
  void save();

 private:
  const std::string path_;
  std::map<std::string, std::string, std::less<>> values_;
  bool changed_ = false;
};

Settings& settings();

inline std::string getConfigValue(std::string_view key) { return settings().get(key); }
inline void setConfigValue(std::string_view key, std::string value) { settings().set(key, std::move(value)); }
inline void setConfigValue(std::string_view key, long long value) { settings().set(key, numText(value)); }
inline void setConfigValue(std::string_view key, int value) { settings().set(key, numText(value)); }

// Passwords and tokens: kept in their protected form.
inline std::string getSecret(std::string_view key) { return unprotect(settings().get(key)); }
inline void setSecret(std::string_view key, std::string_view secret) { settings().set(key, protect(secret)); }
