#include "bench.h"
#include "bench_game.h"
#include "engine/stage.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/combat_system.h"
#include "watched_battle.h"

namespace {
// Keeps twenty numbers and four missiles in flight: numbers last 38 of the driver's frames, these missiles 16.
void crowd(CombatField& field, const Battle& battle, size_t frame) {
  if (frame % 4 != 0) return;
  const mxHero &own = *battle.left.heros[frame / 4 % 5], &enemy = *battle.right.heros[frame / 4 % 5];
  for (const mxHero* hero : {&own, &enemy})
    field.hpChanged(*hero, nullptr, -1234, ECombatBubble::NormalDecHp, {.delay = 0});
  field.missile(own, enemy, 6005, EPathType::Bezier, 16 * TICKS_PER_SECOND / 45);
}
}  // namespace

// A whole frame of the client with the battle window and ten heroes fighting: the rules, the motions and the placing of
// every picture, without the renderer's own work.
FIGURE(frame_battle_ms, "ms") {
  BenchGame game;
  game.driver.enter();
  g_CombatSystem->startBattle(BattleFile{fiveAgainstFive(), gameRows()});
  const Battle& battle = *g_CombatSystem->battle();
  game.driver.waitFor("the fight", [&] { return battle.round.isStarted(); });
  size_t frame = 0;
  return medianFrame(200, [&] {
    crowd(dynamic_cast<CombatField&>(battle.view), battle, frame++);
    game.moveAndDraw();
  });
}
