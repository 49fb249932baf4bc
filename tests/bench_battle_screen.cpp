#include <algorithm>
#include <chrono>
#include <filesystem>

#include <unistd.h>

#include "bench.h"
#include "drive/driver.h"
#include "engine/files.h"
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

double medianFrame() {
  using Clock = std::chrono::steady_clock;
  Client client;
  Driver driver(client);
  driver.enter();
  g_CombatSystem->startBattle(BattleFile{fiveAgainstFive(), gameRows()});
  const Battle& battle = *g_CombatSystem->battle();
  driver.waitFor("the fight", [&] { return battle.round.isStarted(); });

  std::vector<double> runs;
  for (size_t frame = 0; frame < 200; ++frame) {
    canvas().begin();
    const auto start = Clock::now();
    crowd(dynamic_cast<CombatField&>(battle.view), battle, frame);
    driver.frame();
    stage().draw();
    runs.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    canvas().present();
  }
  std::ranges::sort(runs);
  return runs[runs.size() / 2];
}
}  // namespace

// A whole frame of the client with the battle window and ten heroes fighting: the rules, the motions and the placing of
// every picture, without the renderer's own work.
FIGURE(frame_battle_ms, "ms") {
  if (!canvasRenderer()) openCanvas({.headless = true});
  const std::string folder = std::filesystem::temp_directory_path() / ("battle_bench_" + std::to_string(getpid()));
  setWritableFolder(folder);
  const double spent = medianFrame();
  std::filesystem::remove_all(folder);
  return spent;
}
