// The game in its window; with --training, the training ground by itself; with --stats, its frame rate in a corner.
#include <SDL_messagebox.h>

#include <algorithm>
#include <stdexcept>
#include <string_view>

#include "engine/audio.h"
#include "engine/canvas.h"
#include "engine/log.h"
#include "gamebase/frame_stats.h"
#include "gamebase/native.h"
#include "gamemain/client.h"

int main(int count, char** arguments) {
  if (!openCanvas({.title = "Toy Theatre"})) return 1;
  openAudio();
  const auto has = [&](std::string_view option) { return std::count(arguments + 1, arguments + count, option) > 0; };
  g_DisplayStats = has("--stats");
  int result = 0;
  try {
    Client client;
    if (has("--training")) client.startTraining();
    runApp(client.hooks(), [] { return !isExiting(); });
  } catch (const std::runtime_error& fault) {
    // The system's own box: ours need what may be just the thing that failed.
    warn(fault.what());
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Toy Theatre", fault.what(), nullptr);
    result = 1;
  }
  closeAudio();
  closeCanvas();
  return result;
}
