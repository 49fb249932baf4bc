// The whole client on a new device, for figures of its frames.
#pragma once
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <vector>

#include "bench.h"
#include "drive/driver.h"
#include "engine/canvas.h"
#include "engine/files.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "gamebase/services.h"
#include "gamelogic/login/native_login.h"

struct BenchGame {
  struct Device {
    Device() {
      if (!canvasRenderer()) openCanvas({.headless = true});
      setWritableFolder(folder);
    }
    ~Device() {
      settings().clear();
      g_NativeLogin = {};
      g_Services = {};
      std::filesystem::remove_all(folder);
    }
    const std::string folder = std::filesystem::temp_directory_path() / ("bench_game_" + std::to_string(getpid()));
  } device;
  Client client;
  Driver driver{client};

  // A veteran in his city, a while after he has opened that.
  void settleIn(void (*open)() = [] {}) {
    driver.enter("tests/players/veteran.json");
    open();
    driver.wait(5);
    driver.frame(true);
  }
  // The client's own work, the motions, and the placing of every picture.
  void moveAndDraw() {
    driver.frame();
    stage().draw();
  }
};

// `frame` draws on a canvas that has been begun; what the renderer then does with it is not counted.
inline double medianFrame(int frames, const std::function<void()>& frame) {
  std::vector<double> runs;
  for (int i = 0; i < frames; ++i) {
    canvas().begin();
    runs.push_back(millisecondsOf(frame));
    canvas().present();
  }
  std::ranges::sort(runs);
  return runs[runs.size() / 2];
}
