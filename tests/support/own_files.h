// What a player lays where RESOURCES says. A process looks there once, so that such a test runs in one of its own:
//
//   testWithOwnFiles([](const OwnFiles& files) { files.write("res/a.json", "{}"); ... });
#pragma once
#include <SDL_image.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iostream>

#include "engine/files.h"

class OwnFiles {
 public:
  void write(const std::string& path, std::string_view content) const { std::ofstream(placeOf(path)) << content; }
  void paint(const std::string& path, int width, int height) const {
    SDL_Surface* const white = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
    SDL_FillRect(white, nullptr, 0xffffffff);
    IMG_SavePNG(white, placeOf(path).c_str());
    SDL_FreeSurface(white);
  }

 private:
  std::string placeOf(const std::string& path) const {
    const std::filesystem::path place = writableFolder() + "own/" + path;
    std::filesystem::create_directories(place.parent_path());
    return place;
  }
};

inline void testWithOwnFiles(void (*test)(const OwnFiles& files)) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto run = [test] {
    setenv("RESOURCES", (writableFolder() + "own").c_str(), 1);
    test({});
    std::filesystem::remove_all(writableFolder());
    // The test outside tells no more of the faults than is written here.
    const testing::TestResult& result = *testing::UnitTest::GetInstance()->current_test_info()->result();
    for (int i = 0; i < result.total_part_count(); ++i)
      std::cerr << result.GetTestPartResult(i).line_number() << ": " << result.GetTestPartResult(i).message() << "\n";
    std::_Exit(testing::Test::HasFailure());
  };
  EXPECT_EXIT(run(), testing::ExitedWithCode(0), "");
}
