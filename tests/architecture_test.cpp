// The rooms of src/ include downwards only, and the network headers stay out of ours.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>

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
      EXPECT_FALSE(entry.path().extension() == ".h" && line.find("<boost/asio") != line.npos) << entry.path();
      if (line.size() < 11 || line[9] != '"') continue;
      const std::string other = roomOf(line.substr(10));
      EXPECT_TRUE(other == room || std::ranges::count(allowed, other) > 0) << entry.path() << ": " << line;
    }
  }
}
