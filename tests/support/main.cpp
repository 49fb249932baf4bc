#include <gmock/gmock.h>

#include <filesystem>

#include <unistd.h>

#include "engine/canvas.h"
#include "engine/files.h"
#include "engine/stage.h"
#include "gamelogic/guide/guide.h"

namespace {
// Where fingers have been, and when by the clock of the test before.
class NewStage : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override { stage() = Stage(); }
};
}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  // Each run keeps its files apart: tests run side by side.
  const std::string folder = std::filesystem::temp_directory_path() / ("client_tests_" + std::to_string(getpid()));
  setWritableFolder(folder);
  g_WithGuide = false;
  setenv("LC_ALL", "zh_CN.UTF-8", 1);  // the client begins in Chinese, wherever the tests run
  if (std::getenv("SHOTS")) openCanvas({.headless = true});
  testing::UnitTest::GetInstance()->listeners().Append(new NewStage);
  const int result = RUN_ALL_TESTS();
  std::filesystem::remove_all(folder);
  return result;
}
