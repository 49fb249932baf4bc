#include "placements.h"

#include <cstdio>

#include "gamecore/combat/battle.h"
#include "gamecore/combat/game_rows.h"
#include "sensible_player.h"

namespace {
constexpr double kHard = 1.55;  // against his own power: troops have few skills
constexpr int kSlots[]{1, 3, 5, 7, 9}, kOrders = 120, kEvery = 10;

double healthOf(const BattleHeroDetail& hero) {
  const auto health = std::ranges::find(hero.AttrList, double(EAttrType::HP), &BattleTriple::Type);
  return health == hero.AttrList.end() ? 0 : health->B;
}

bool winsWith(BattleInfo info, const std::vector<int>& order, int level) {
  std::vector<BattleHeroDetail>& heroes = info.Self.front().HeroList;
  std::ranges::sort(heroes, std::greater(), healthOf);
  for (size_t i = 0; i < heroes.size(); ++i) heroes[i].Index = kSlots[order[i]];
  Battle battle({.CombatType = COMBAT_TYPE_FORCE, .PlayerLevel = level, .Auto = true, .Info = info}, gameRows());
  battle.fight();
  return battle.result().Result != EBattleResult::Fail;
}
}  // namespace

void comparePlacements(int fights, int seed) {
  SensiblePlayer he(seed);
  std::vector<std::pair<BattleInfo, int>> hard;
  he.beforeBattle = [&](const std::string& mode, int, BattleInfo info) {
    if (mode != "Force" || info.Self.front().HeroList.size() < 5) return;
    const double share = info.Enemy.back().RoleBaseInfo->FV / he.data().RoleBaseInfo->FV;
    for (BattleTeam& wave : info.Enemy) wave.Factor *= share / kHard;
    hard.emplace_back(std::move(info), he.self().level());
  };
  for (; std::ssize(hard) < fights; he.sleep()) he.playDay();
  hard.resize(size_t(fights));

  std::vector<int> order{0, 1, 2, 3, 4};
  for (int number = 0; number < kOrders; ++number, std::ranges::next_permutation(order)) {
    if (number % kEvery != 0) continue;
    const auto won =
        std::ranges::count_if(hard, [&](const auto& fight) { return winsWith(fight.first, order, fight.second); });
    std::printf("%3td of %d won with the sturdiest to the frailest on", won, fights);
    for (const int place : order) std::printf(" %d", kSlots[place]);
    std::printf("\n");
  }
}
