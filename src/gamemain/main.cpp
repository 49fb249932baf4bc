// The game in its window.
#include "engine/audio.h"
#include "engine/canvas.h"
#include "gamebase/native.h"
#include "gamemain/client.h"

int main() {
  if (!openCanvas({.title = "Toy Theatre"})) return 1;
  openAudio();
  {
    Client client;
    runApp(client.hooks(), [] { return !isExiting(); });
  }
  closeAudio();
  closeCanvas();
}
