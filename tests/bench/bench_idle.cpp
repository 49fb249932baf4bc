// The idle window, which players leave open.
#include <malloc.h>

#include "bench.h"
#include "bench_game.h"
#include "engine/stage.h"
#include "gamebase/events.h"
#include "gamecore/idle/idle_system.h"
#include "gamelogic/idle/screens.h"

// In a shower of a hundred coins, without the renderer's own work.
FIGURE(frame_idle_ms, "ms") {
  BenchGame game;
  game.settleIn([] { showIdleForceWnd(); });
  return medianFrame(500, [&] {
    if (g_IdleSystem->batchGold().coinCount() < 60) g_GameEventMgr.sendEvent(Event_Update_IdleGetGain);
    game.moveAndDraw();
  });
}

// What an hour adds to the heap, once the first minutes have filled the pools: mostly players that the practice server
// has made up for what happens in its legions. It forgets them at midnight, and comes to the last after some five
// hours.
FIGURE(idle_hour_growth_kb, "KB") {
  BenchGame game;
  game.settleIn([] { showIdleForceWnd(); });
  game.driver.wait(300);
  const double before = double(mallinfo2().uordblks);
  game.driver.wait(3600);
  return (double(mallinfo2().uordblks) - before) / 1024;
}
