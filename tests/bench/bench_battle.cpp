/*
 * Measures the battle rules without a screen: how much faster than real time whole fights run, and
 * how many heap allocations fall in frames that bring no news. Both figures use the same two teams
 * of five, and the second reads a counter kept by the global operator new replaced here.
 */
#include <cstdlib>

#include "bench.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/battle_log.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/data_config.h"
#include "practice/hero_value.h"
#include "practice/teams.h"

static size_t allocations = 0;
void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace {
// Five against five in the arena, heroes with all their skills.
BattleRecord arenaFight() {
  g_DataConfig.init();
  const auto teamOf = [](std::initializer_list<int> units) {
    BattleTeam team;
    // The size is read before the push, so the five heroes get 1, 3, 5, 7 and 9.
    for (const int unit : units)
      team.HeroList.push_back(battleHero(makeUnit(unit, 60), static_cast<int>(team.HeroList.size()) * 2 + 1));
    return std::vector{team};
  };
  BattleRecord record{.CombatType = COMBAT_TYPE_ARENA};
  record.Info.Self = teamOf({1011, 1105, 1001, 1020, 1103});
  record.Info.Enemy = teamOf({2010, 3102, 4001, 2014, 2101});
  return record;
}

// What a log leaves out is news as well.
struct News : BattleLog {
  size_t sights = 0;
  // Grows with each counted call and with any text written, so an unchanged count means a frame
  // without news.
  size_t count() const { return sights + text().size(); }
  void sequence(const mxHero&, std::string_view, std::string_view, Ticks) override { ++sights; }
  void heroMoves(const mxHero&, Vec2, Ticks) override { ++sights; }
  void effect(const mxHero&, int, Ticks) override { ++sights; }
  void sound(std::string_view) override { ++sights; }
  void stone(ForceType, int, EQiziType, bool) override { ++sights; }
};
}  // namespace

FIGURE(battle_speed, "times real time") {
  BattleRecord record = arenaFight();
  double seconds = 0;
  const double spent = millisecondsPer([&] {
    // Begins anew in each run, so that it ends as the battle time of one run of ten seeds, to
    // match the median. With 600 seconds fought in 300 ms the figure is 2000.
    seconds = 0;
    for (record.Info.RandomSeed = 1; record.Info.RandomSeed <= 10; ++record.Info.RandomSeed) {
      Battle battle(record, gameRows());
      battle.fight();
      seconds += static_cast<double>(battle.now()) / TICKS_PER_SECOND;
    }
  });
  return seconds * 1000 / spent;
}

// In the frames of one battle in which a watched twin of it has nothing to tell.
FIGURE(battle_quiet_allocations, "allocations") {
  const BattleRecord record = arenaFight();
  News news;
  // Both start from one record, seed included, so they run in step while only one has a log.
  Battle watched(record, gameRows(), &news), unseen(record, gameRows());
  size_t count = 0;
  while (!watched.isFinished()) {
    const size_t told = news.count();
    watched.advance(FRAME_TICKS);
    // Read after the watched battle has moved, which keeps its allocations out.
    const size_t before = allocations;
    unseen.advance(FRAME_TICKS);
    if (news.count() == told) count += allocations - before;
  }
  return static_cast<double>(count);
}
