// The game in its window.
#include "engine/canvas.h"
#include "gamebase/native.h"
#include "gamemain/client.h"

int main() {
  if (!openCanvas({.title = "Toy Theatre"})) return 1;
  {
    Client client;
    runApp(client.hooks(), [] { return !isExiting(); });
  }
  closeCanvas();
}
