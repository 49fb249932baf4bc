/*
 * Reads files that matter too much to pass over, stopping with a message or giving nothing by how
 * much each is needed, and moves damaged ones aside.
 */
#include "engine/vital_files.h"

#include <filesystem>
#include <stdexcept>

#include "engine/files.h"
#include "engine/log.h"

namespace fs = std::filesystem;

Json needJson(const std::string& path) {
  Json json = readJson(path);
  // A bare value such as 3 counts as broken too: only objects and arrays pass.
  if (!json.is_structured())
    throw std::runtime_error("The file " + path + (resourceExists(path) ? " is broken." : " is missing."));
  return json;
}

std::optional<std::string> readIfThere(const std::string& path) {
  auto content = readFile(path);
  std::error_code error;
  if (!content && fs::exists(path, error))
    throw std::runtime_error("The file " + path + " can't be read. Does it belong to another user?");
  return content;
}

Json readKept(const std::string& path) {
  const auto text = readFile(path);
  if (!text) return {};
  auto json = parseJson(*text);
  if (!json) setAside(path);
  return json ? std::move(*json) : Json();
}

std::string setAside(const std::string& path, std::string_view ending) {
  std::error_code error;
  // Each name already taken adds a plus, so earlier copies stay: a.json.broken, then
  // a.json.broken+.
  std::string aside = path + std::string(ending);
  while (fs::exists(aside, error)) aside += "+";
  fs::rename(path, aside, error);
  warn("the file " + path + (error ? " can't be moved: " + error.message() : " is kept as " + aside));
  return error ? "" : aside;
}
