/*
 * Holds the settings in a map that is read once from a JSON file. set() only marks a change, and
 * save() then hands the whole map to writeLater.
 */
#include "engine/settings.h"

#include "engine/files.h"
#include "engine/vital_files.h"

Settings::Settings(std::string path) : path_(std::move(path)) {
  const auto content = readIfThere(path_);
  if (!content) return;
  const auto saved = parseJson(*content);
  // A file that isn't a JSON object is put aside, and the settings start empty.
  if (!saved || !saved->is_object())
    setAside(path_);
  else
    for (const auto& [key, value] : saved->get_object()) values_.emplace(key, textOf(value));
}

Settings::~Settings() {
  save();
  // save() only hands the text over, so the writing is finished here.
  finishWriting();
}

const std::string& Settings::get(std::string_view key) const {
  static const std::string unset;
  const auto found = values_.find(key);
  return found == values_.end() ? unset : found->second;
}

void Settings::set(std::string_view key, std::string value) {
  std::string& old = values_[std::string(key)];
  // An unset key given "" lands here too: get() answers the same either way, so nothing is marked.
  if (old == value) return;
  old = std::move(value);
  changed_ = true;
}

void Settings::save() {
  if (!changed_) return;
  json::object all;
  for (const auto& [key, value] : values_) all.emplace(key, value);
  writeLater(path_, toText(all));
  changed_ = false;
}

Settings& settings() {
  static Settings all(writableFolder() + "settings.json");
  return all;
}
