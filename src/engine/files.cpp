#include "engine/files.h"

#include <SDL_filesystem.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/lists.h"
#include "engine/log.h"

namespace fs = std::filesystem;

namespace {
std::string folder;

// Where shipped files are looked for: in the place that RESOURCES names, beside the program, and where it was built.
const std::vector<std::string>& roots() {
  static const std::vector<std::string> paths = [] {
    std::vector<std::string> found;
    if (const char* given = std::getenv("RESOURCES")) found.push_back(std::string(given) + "/");
    if (const std::unique_ptr<char, decltype(&SDL_free)> beside{SDL_GetBasePath(), &SDL_free})
      found.emplace_back(beside.get());
    for (const char* built : {BUILD_ROOT "/", PROJECT_ROOT "/"})
      if (!contains(found, built)) found.emplace_back(built);
    return found;
  }();
  return paths;
}

// Pictures are asked for by many paths that have no file. Asking the disk for each takes longer than reading, once,
// what a folder holds.
bool isShipped(const std::string& file) {
  static std::unordered_map<std::string, std::unordered_set<std::string>> folders;
  const size_t slash = file.rfind('/');
  const auto [folder, isNew] = folders.try_emplace(file.substr(0, slash));
  std::error_code error;
  if (isNew)
    for (const fs::directory_entry& entry : fs::directory_iterator(folder->first, error))
      if (entry.is_regular_file(error)) folder->second.insert(entry.path().filename());
  return folder->second.contains(file.substr(slash + 1));
}

std::string defaultFolder() {
  if (const char* given = std::getenv("CLIENT_HOME")) return given;
  if (const char* data = std::getenv("XDG_DATA_HOME")) return std::string(data) + "/toy_theatre";
  const char* home = std::getenv("HOME");
  return std::string(home ? home : "/tmp") + "/.local/share/toy_theatre";
}

bool writeAll(int file, std::string_view content) {
  while (!content.empty()) {
    const ssize_t written = ::write(file, content.data(), content.size());
    if (written <= 0) return false;
    content.remove_prefix(static_cast<size_t>(written));
  }
  return true;
}
}  // namespace

std::string resourcePath(std::string_view path) {
  // Paths come from data files and servers too: none may lead out of the shipped folders.
  if (path.empty() || path.front() == '/' || path.find("..") != path.npos) return {};
  for (const std::string& base : roots()) {
    std::string full = base + std::string(path);
    if (isShipped(full)) return full;
  }
  return {};
}

bool resourceExists(std::string_view path) { return !resourcePath(path).empty(); }

std::optional<std::string> readResource(std::string_view path) {
  const std::string full = resourcePath(path);
  return full.empty() ? std::nullopt : readFile(full);
}

const std::string& writableFolder() {
  if (folder.empty()) setWritableFolder(defaultFolder());
  return folder;
}

void setWritableFolder(std::string path) {
  folder = std::move(path);
  if (!folder.ends_with('/')) folder += '/';
  std::error_code error;
  if (fs::create_directories(folder.substr(0, folder.size() - 1), error))
    fs::permissions(folder, fs::perms::owner_all, error);
  if (error) warn("no writable folder " + folder);
}

std::optional<std::string> readFile(const std::string& path) {
  std::FILE* file = std::fopen(path.c_str(), "rb");
  if (!file) return std::nullopt;
  std::string content;
  std::error_code unsized;
  if (const auto size = fs::file_size(path, unsized); !unsized) content.reserve(size);
  char buffer[65536];
  while (const size_t count = std::fread(buffer, 1, sizeof buffer, file)) content.append(buffer, count);
  const bool whole = std::ferror(file) == 0;
  std::fclose(file);
  return whole ? std::optional(std::move(content)) : std::nullopt;
}

bool writeFile(const std::string& path, std::string_view content) {
  // One that we may not read is another user's.
  if (::access(path.c_str(), R_OK) != 0 && errno != ENOENT) {
    warnOnce("not ours to write: " + path);
    return false;
  }
  const std::string fresh = path + ".new";
  const int file = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
  if (file < 0) return false;
  const bool whole = writeAll(file, content) && ::fsync(file) == 0;
  ::close(file);
  if (whole && ::rename(fresh.c_str(), path.c_str()) == 0) return true;
  ::unlink(fresh.c_str());
  warnOnce("could not write " + path);
  return false;
}

bool appendFile(const std::string& path, std::string_view content) {
  const int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
  if (file < 0) return false;
  const bool whole = writeAll(file, content);
  ::close(file);
  return whole;
}
