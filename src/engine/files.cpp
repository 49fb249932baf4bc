#include "engine/files.h"

#include <SDL_filesystem.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <span>
#include <system_error>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/background.h"
#include "engine/clock.h"
#include "engine/lists.h"
#include "engine/log.h"

namespace fs = std::filesystem;

namespace {
std::string folder;

std::string environment(const char* name) {
  const char* const value = std::getenv(name);
  return value ? value : "";
}

const std::string& givenRoot() {
  static const std::string path = environment("RESOURCES");
  return path;
}

// Where shipped files are looked for: in the place that RESOURCES names, beside the program, and where it was built.
const std::vector<std::string>& roots() {
  static const std::vector<std::string> paths = [] {
    std::vector<std::string> found;
    if (!givenRoot().empty()) found.push_back(givenRoot() + "/");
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
  if (const std::string given = environment("CLIENT_HOME"); !given.empty()) return given;
  // By its standard a path that doesn't begin at the root counts as unset.
  if (const std::string data = environment("XDG_DATA_HOME"); data.starts_with('/')) return data + "/toy_theatre";
  const std::string home = environment("HOME");
  return (home.empty() ? "/tmp" : home) + "/.local/share/toy_theatre";
}

bool writeAll(int file, std::string_view content) {
  while (!content.empty()) {
    const ssize_t written = ::write(file, content.data(), content.size());
    if (written <= 0) return false;
    content.remove_prefix(static_cast<size_t>(written));
  }
  return true;
}

// Gives what stood in the way. Says nothing itself: it may run beside the game.
std::error_code replaceFile(const std::string& path, std::string_view content) {
  const auto fault = [] { return std::error_code(errno, std::generic_category()); };
  // One that we may not read is another user's.
  if (::access(path.c_str(), R_OK) != 0 && errno != ENOENT) return fault();
  const std::string fresh = path + ".new";
  const int file = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
  if (file < 0) return fault();
  std::error_code error;
  if (!writeAll(file, content) || ::fsync(file) != 0) error = fault();
  ::close(file);
  if (!error && ::rename(fresh.c_str(), path.c_str()) != 0) error = fault();
  if (error) ::unlink(fresh.c_str());
  return error;
}

void tellUnwritten(const std::string& path, const std::error_code& error) {
  if (error != std::errc::no_such_file_or_directory)  // the whole folder has been removed
    warnOnce("could not write " + path + ": " + error.message());
}

// What `writeLater` is given. The disk has a thread of its own for as long as it takes.
class WaitingFiles {
 public:
  const std::string* find(const std::string& path) const {
    for (const Files* files : {&waiting_, &underWay_})
      if (const auto found = findIn(*files, path, &File::path)) return &found->content;
    return nullptr;
  }
  // In the order in which they came: one may be worth nothing without the one before.
  void add(const std::string& path, std::string content) {
    findOrAdd(waiting_, {.path = path}, &File::path).content = std::move(content);
  }
  void goOn() {
    if (work_.valid()) {
      if (!isReady(work_)) return;
      takeBackUnwritten();
    }
    if (waiting_.empty() || os_timenow() < nextTry_) return;
    underWay_ = std::exchange(waiting_, {});
    work_ = inBackground([this] {
      for (File& file : underWay_) file.error = replaceFile(file.path, file.content);
    });
  }
  void finish() {
    if (work_.valid()) takeBackUnwritten();
    std::erase_if(waiting_, [](const File& file) {
      const std::error_code error = replaceFile(file.path, file.content);
      if (error) tellUnwritten(file.path, error);
      return !error;
    });
  }
  // A newer content is about to be written by another way.
  void forget(const std::string& path) {
    if (findIn(underWay_, path, &File::path)) takeBackUnwritten();
    std::erase_if(waiting_, [&path](const File& file) { return file.path == path; });
  }

 private:
  struct File {
    std::string path, content{};
    std::error_code error{};
  };
  using Files = std::vector<File>;

  void takeBackUnwritten() {
    constexpr double kPause = 10;  // seconds: a full disk stays so for a while
    work_.get();
    Files unwritten;
    for (File& file : std::exchange(underWay_, {})) {
      if (!file.error) continue;
      tellUnwritten(file.path, file.error);
      nextTry_ = os_timenow() + kPause;
      unwritten.push_back(std::move(file));
    }
    for (File& newer : std::exchange(waiting_, std::move(unwritten))) add(newer.path, std::move(newer.content));
  }

  Files waiting_, underWay_;
  double nextTry_ = 0;
  std::future<void> work_;
};

WaitingFiles& waitingFiles() {
  static WaitingFiles files;
  return files;
}

std::string pathBelow(std::span<const std::string> bases, std::string_view path) {
  // Paths come from data files and servers too: none may lead out of the shipped folders.
  if (path.empty() || path.front() == '/' || path.find("..") != path.npos) return {};
  for (const std::string& base : bases) {
    std::string full = base + std::string(path);
    if (isShipped(full)) return full;
  }
  return {};
}
}  // namespace

std::string resourcePath(std::string_view path) { return pathBelow(roots(), path); }

std::string ownPath(std::string_view path) {
  return pathBelow(std::span(roots()).subspan(givenRoot().empty() ? 0 : 1), path);
}

std::string givenPath(std::string_view path) {
  if (givenRoot().empty()) return {};
  std::string full = resourcePath(path);
  return full.starts_with(givenRoot() + "/") ? full : "";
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
  if (const std::string* const unwritten = waitingFiles().find(path)) return *unwritten;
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
  waitingFiles().forget(path);
  const std::error_code error = replaceFile(path, content);
  if (error) tellUnwritten(path, error);
  return !error;
}

void writeLater(const std::string& path, std::string content) { waitingFiles().add(path, std::move(content)); }
void writeOn() { waitingFiles().goOn(); }
void finishWriting() { waitingFiles().finish(); }

bool appendFile(const std::string& path, std::string_view content) {
  const int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
  if (file < 0) return false;
  const bool whole = writeAll(file, content);
  ::close(file);
  return whole;
}
