// The whole client on a new device, for figures of its frames.
#pragma once
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <vector>

#include "drive/driver.h"
#include "engine/canvas.h"
#include "engine/files.h"
#include "engine/settings.h"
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
};

inline double millisecondsOf(const std::function<void()>& work) {
  const auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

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
