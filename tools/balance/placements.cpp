/*
 * Plays a sensible player day by day and catches his campaign battles with at least five heroes
 * just before they are fought, through the beforeBattle hook. Each caught battle is first made
 * even by scaling its enemies, then fought again under a sample of placements with several random
 * seeds, and the average number of wins is printed for each placement. The heroes of a caught
 * battle are sorted once by health, and all orders refer to that sorting. Every replay works on a
 * copy, so the caught battles stay comparable.
 */
#include "placements.h"

#include <cstdio>

#include "gamecore/combat/battle.h"
#include "gamecore/combat/game_rows.h"
#include "sensible_player.h"

namespace {
// The five odd slots can be filled in 120 ways; every tenth of them leaves 12 orders to try.
constexpr int kSlots[]{1, 3, 5, 7, 9}, kOrders = 120, kEvery = 10, kDraws = 8;

struct HardFight {
  BattleInfo info;
  int level;
};

// A hero without the attribute counts as 0 and is sorted to the end.
double mostHealth(const BattleHeroDetail& hero) {
  const auto health = std::ranges::find(hero.AttrList, double(EAttrType::HP), &BattleTriple::Type);
  return health == hero.AttrList.end() ? 0 : health->B;
}

// His heroes stand from the sturdiest to the frailest. `order` says on which slot each is placed.
bool winsWith(HardFight fight, const std::vector<int>& order, int draw) {
  // The fight came by value, so neither the seed nor the slots reach the caller's. Draw 0 serves
  // makeEven and the draws from 1 on serve the count, so a placement is not judged by the seeds
  // that set the strength.
  fight.info.RandomSeed += draw;
  std::vector<BattleHeroDetail>& heroes = fight.info.Self.front().HeroList;
  for (size_t i = 0; i < heroes.size(); ++i) heroes[i].Index = kSlots[order[i]];
  Battle battle({.CombatType = COMBAT_TYPE_FORCE, .PlayerLevel = fight.level, .Auto = true, .Info = fight.info},
                gameRows());
  battle.fight();
  return battle.result().Result != EBattleResult::Fail;
}

// Some of all placements, those with the sturdiest in front and those with them at the back.
std::vector<std::vector<int>> someOrders() {
  // Starting from the sorted order, 120 steps pass through each permutation once. Those kept are
  // numbers 0, 10, 20 and so on to 110, and as each block of 24 shares its first entry, the
  // sturdiest hero appears on all five slots.
  std::vector<std::vector<int>> orders;
  std::vector<int> order{0, 1, 2, 3, 4};
  for (int number = 0; number < kOrders; ++number, std::ranges::next_permutation(order))
    if (number % kEvery == 0) orders.push_back(order);
  return orders;
}

// Makes the enemies so strong that half of the placements win: in a fight that is decided beforehand none matters.
void makeEven(HardFight& fight, const std::vector<std::vector<int>>& orders) {
  // Halves the range by its geometric mean, so the first strength tried is 2. Nine steps narrow
  // the ratio of 100 between the bounds to about 1.01. With 12 orders, seven wins make the enemies
  // stronger and six make them weaker.
  double low = 0.2, high = 20;
  for (int step = 0; step < 9; ++step) {
    const double strength = std::sqrt(low * high);
    // A fresh copy for each step, or the divisions would pile up.
    HardFight tried = fight;
    for (BattleTeam& wave : tried.info.Enemy) wave.Factor /= strength;
    const auto won = std::ranges::count_if(orders, [&](const auto& order) { return winsWith(tried, order, 0); });
    (2 * won > std::ssize(orders) ? low : high) = strength;
  }
  for (BattleTeam& wave : fight.info.Enemy) wave.Factor /= std::sqrt(low * high);
}
}  // namespace

void comparePlacements(int fights, int seed) {
  SensiblePlayer he(seed);
  std::vector<HardFight> hard;
  he.beforeBattle = [&](const std::string& mode, int, const BattleInfo& info) {
    if (mode != "Force" || info.Self.front().HeroList.size() < 5) return;
    hard.push_back({info, he.self().level()});
    std::ranges::sort(hard.back().info.Self.front().HeroList, std::greater(), mostHealth);
  };
  // The last day may bring more fights than were asked for; the resize below drops the surplus.
  for (; std::ssize(hard) < fights; he.sleep()) he.playDay();
  hard.resize(size_t(fights));

  const std::vector<std::vector<int>> orders = someOrders();
  for (HardFight& fight : hard) makeEven(fight, orders);
  for (const std::vector<int>& order : orders) {
    int won = 0;
    for (const HardFight& fight : hard)
      for (int draw = 1; draw <= kDraws; ++draw) won += winsWith(fight, order, draw);
    // Wins are averaged over the draws: 60 wins in 10 fights with 8 draws each are printed as 7.5
    // of 10.
    std::printf("%4.1f of %d won with the sturdiest to the frailest on", double(won) / kDraws, fights);
    for (const int place : order) std::printf(" %d", kSlots[place]);
    std::printf("\n");
  }
}
