// The game in its window; with --training, the training ground by itself; with --stats, its frame rate in a corner.
#include <SDL_messagebox.h>

#include <algorithm>
#include <cstdio>
#include <stdexcept>
#include <string_view>

#include "engine/audio.h"
#include "engine/canvas.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/window.h"
#include "gamebase/frame_stats.h"
#include "gamebase/native.h"
#include "gamemain/client.h"

namespace {
constexpr const char* kTitle = "Toy Theatre";

// The system's own boxes: ours need what may be just the thing that failed.
void tellFault(const std::runtime_error& fault) {
  warn(fault.what());
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, kTitle, fault.what(), nullptr);
}

void play(bool training) {
  Client client;
  if (training) client.startTraining();
  runApp(client.hooks(), [] { return !isExiting(); });
}
}  // namespace

int main(int count, char** arguments) {
  bool training = false;
  for (const std::string_view option : std::vector<std::string_view>(arguments + 1, arguments + count)) {
    if (option == "--training") {
      training = true;
    } else if (option == "--stats") {
      g_DisplayStats = true;
    } else {
      std::puts("usage: game [--training] [--stats]");
      return option == "--help" ? 0 : 2;
    }
  }
  if (!openCanvas({.title = kTitle})) return 1;
  setWindowIcon(resourcePath("res/kit/scene/emblem.svg"));
  openAudio();
  int result = 0;
  try {
    play(training);
  } catch (const std::runtime_error& fault) {
    tellFault(fault);
    result = 1;
  }
  closeAudio();
  closeCanvas();
  return result;
}
