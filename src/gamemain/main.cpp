// The game in its window; with --training, the training ground by itself.
#include <string_view>

#include "engine/audio.h"
#include "engine/canvas.h"
#include "gamebase/native.h"
#include "gamemain/client.h"

int main(int count, char** arguments) {
  if (!openCanvas({.title = "Toy Theatre"})) return 1;
  openAudio();
  {
    Client client;
    if (count > 1 && arguments[1] == std::string_view("--training")) client.startTraining();
    runApp(client.hooks(), [] { return !isExiting(); });
  }
  closeAudio();
  closeCanvas();
}
