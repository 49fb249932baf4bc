#include "engine/settings.h"

#include "engine/files.h"
#include "engine/json.h"
#include "engine/log.h"

Settings::Settings(std::string path) : path_(std::move(path)) {
  const auto content = readFile(path_);
  const auto saved = parseJson(content.value_or("{}"));
  if (saved && saved->is_object())
    for (const auto& [key, value] : saved->get_object()) values_.emplace(key, textOf(value));
  else
    warn("settings cannot be read: " + path_);
}

const std::string& Settings::get(std::string_view key) const {
  static const std::string unset;
  const auto found = values_.find(key);
  return found == values_.end() ? unset : found->second;
}

void Settings::set(std::string_view key, std::string value) {
  std::string& old = values_[std::string(key)];
  if (old == value) return;
  old = std::move(value);
  changed_ = true;
}

void Settings::save() {
  if (!std::exchange(changed_, false)) return;
  json::object all;
  for (const auto& [key, value] : values_) all.emplace(key, value);
  writeFile(path_, toText(all));
}

Settings& settings() {
  static Settings all(writableFolder() + "settings.json");
  return all;
}
