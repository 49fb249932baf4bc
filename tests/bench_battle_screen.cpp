#include <algorithm>
#include <chrono>

#include "bench.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/data_config.h"
#include "watched_battle.h"

// A frame of a running fight with ten heroes, four missiles and twenty numbers in flight: the rules, the motions and
// the placing of every picture, without the renderer's own work.
FIGURE(frame_battle_ms, "ms") {
  using Clock = std::chrono::steady_clock;
  if (!canvasRenderer()) openCanvas({.headless = true});
  g_DataConfig.init();
  Watched watched(fiveAgainstFive(), gameRows());
  Battle& battle = *watched.battle;
  while (battle.state != CombatState::Fight) watched.frame();

  std::vector<double> runs;
  for (size_t frame = 0; frame < 500; ++frame) {
    const auto start = Clock::now();
    const mxHero &own = *battle.left.heros[frame / 5 % 5], &enemy = *battle.right.heros[frame / 5 % 5];
    if (frame % 5 == 0) {  // numbers last 50 frames, these missiles 20
      for (const mxHero* hero : {&own, &enemy})
        watched.field->hpChanged(*hero, nullptr, -1234, ECombatBubble::NormalDecHp, {.delay = 0});
      watched.field->missile(own, enemy, 6005, EPathType::Bezier, 20 * FRAME_TICKS);
    }
    watched.frame();
    watched.draw();
    runs.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    canvas().present();
  }
  std::ranges::sort(runs);
  return runs[runs.size() / 2];
}
