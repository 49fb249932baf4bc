// The rooms of src/ include downwards only, the network headers stay among themselves, and no window is left unread.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>

#include "engine/files.h"
#include "engine/lists.h"

namespace fs = std::filesystem;

namespace {
// What each room may include besides itself.
const std::map<std::string, std::vector<std::string>> rooms{
    {"engine", {}},
    {"gamebase", {"engine"}},
    {"gamecore", {"gamebase", "engine"}},
    {"practice", {"gamecore", "gamebase", "engine"}},
    {"gamelogic", {"gamecore", "gamebase", "engine"}},
    {"gamemain", {"gamelogic", "gamecore", "gamebase", "engine", "practice"}},
};

// Gives the first folder of a path, "engine" for "engine/net/stream.h". A path without a slash
// comes back whole, so a file lying directly in src names no room and is skipped.
std::string roomOf(const std::string& path) { return path.substr(0, path.find('/')); }
}  // namespace

TEST(Architecture, IncludesRunDownwards) {
  for (const auto& entry : fs::recursive_directory_iterator("src")) {
    const std::string room = roomOf(entry.path().lexically_relative("src").string());
    if (!entry.is_regular_file() || !rooms.contains(room)) continue;
    const auto& allowed = rooms.at(room);
    std::ifstream file(entry.path());
    for (std::string line; std::getline(file, line);) {
      if (!line.starts_with("#include ")) continue;
      const bool isHeader = entry.path().extension() == ".h";
      // Source files may name Boost.Asio freely, but among headers only stream.h may, and that one
      // may be included only by source files directly in src/engine/net. So no chain of headers
      // carries Asio further.
      const bool mayHoldThem = !isHeader || entry.path() == "src/engine/net/stream.h";
      const bool mayReadIt = !isHeader && entry.path().parent_path() == "src/engine/net";
      EXPECT_TRUE(mayHoldThem || line.find("<boost/asio") == line.npos) << entry.path();
      EXPECT_TRUE(mayReadIt || line.find("engine/net/stream.h") == line.npos) << entry.path();
      // The opening `#include "` takes ten characters, so index 9 is the quote and the path begins
      // at 10; the size check comes first to keep both in range. A quoted name without a slash
      // matches no room and fails below.
      if (line.size() < 11 || line[9] != '"' || line.ends_with(".inc\"")) continue;  // the build makes those
      const std::string other = roomOf(line.substr(10));
      EXPECT_TRUE(other == room || contains(allowed, other)) << entry.path() << ": " << line;
    }
  }
}

TEST(Architecture, EveryWindowIsOnTheTour) {
  std::string tours;
  for (const auto& entry : fs::directory_iterator("tests/tour")) tours += readFile(entry.path()).value();

  // Matches a class whose base is a template that takes the class itself as first argument, with
  // `\1` repeating the captured name. The declaration has to fit this shape on one line to be
  // seen.
  const std::regex window(R"(^class (\w+)( final)? : public \w+<\1\b.*)");
  int windows = 0;
  for (const auto& entry : fs::recursive_directory_iterator("src")) {
    std::ifstream file(entry.path());
    std::smatch found;
    for (std::string line; entry.is_regular_file() && std::getline(file, line);) {
      if (!line.starts_with("class ") || !std::regex_match(line, found, window)) continue;
      ++windows;
      // The opening quote and the quote or space after it keep a name from being found inside a
      // longer one.
      const std::string name = '"' + found.str(1);
      EXPECT_TRUE(tours.find(name + '"') != tours.npos || tours.find(name + ' ') != tours.npos)
          << found.str(1) << " of " << entry.path()
          << " has no stop in a tests/tour/tour_*_test.cpp: see tests/support/tour.h";
    }
  }
  // Were the pattern to stop matching, the loop would check nothing and pass; this floor makes
  // that fail.
  EXPECT_GT(windows, 20);
}

// Two types of one name link without a word, and share their member functions.
TEST(Architecture, NoTwoGlobalTypesHaveOneName) {
  // The brace must stand on the same line, which leaves out forward declarations.
  const std::regex type(R"(^(?:struct|class) (\w+)(?: final)? (?::[^;]*)?\{.*)");
  std::map<std::string, fs::path> homes;
  for (const auto& entry : fs::recursive_directory_iterator("src")) {
    std::ifstream file(entry.path());
    std::smatch found;
    int depth = 0;
    for (std::string line; entry.is_regular_file() && std::getline(file, line);) {
      // Only unindented lines with exactly this closing comment end a namespace. One closed
      // otherwise leaves depth above zero and hides the rest of its file.
      depth += (line.starts_with("namespace ") && line.ends_with('{')) - line.starts_with("}  // namespace");
      if (depth > 0 || !(line.starts_with("struct ") || line.starts_with("class "))) continue;
      if (!std::regex_match(line, found, type)) continue;
      // emplace keeps the first path when the name is already there, so the message can tell both
      // places.
      const auto [home, isNew] = homes.emplace(found[1], entry.path());
      EXPECT_TRUE(isNew) << found[1] << " of " << entry.path() << " is in " << home->second << " too";
    }
  }
  EXPECT_GT(homes.size(), 500);
}
