#include <gmock/gmock.h>

#include <filesystem>

#include <unistd.h>

#include "engine/canvas.h"
#include "engine/files.h"
#include "gamelogic/guide/guide.h"

int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  // Each run keeps its files apart: tests run side by side.
  const std::string folder = std::filesystem::temp_directory_path() / ("client_tests_" + std::to_string(getpid()));
  setWritableFolder(folder);
  g_WithGuide = false;
  setenv("LC_ALL", "zh_CN.UTF-8", 1);  // the client begins in Chinese, wherever the tests run
  if (std::getenv("SHOTS")) openCanvas({.headless = true});
  const int result = RUN_ALL_TESTS();
  std::filesystem::remove_all(folder);
  return result;
}
