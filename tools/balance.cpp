// Fights many battles and prints how they go, to see what a change of the data does.
//   build/balance LEVEL [RARITY]   random teams: how long they fight, and how often each hero is among the winners
//   build/balance                  the campaign, with the heroes and the gear that players usually have by then
#include <cstdio>
#include <map>

#include "engine/random.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/data_config.h"
#include "gamecore/feature/force_tables.h"
#include "gamecore/hero/hero_table.h"
#include "practice/hero_value.h"
#include "practice/teams.h"

namespace {
// A rarity of 0 lets every hero of the list through. The pointers lead into the table, which has
// to outlive them.
std::vector<const HeroRow*> heroesOf(int rarity) {
  std::vector<const HeroRow*> heroes;
  for (const HeroRow* hero : mxHeroTable.getNeedShowList())
    if (rarity == 0 || hero->rarity == rarity) heroes.push_back(hero);
  return heroes;
}

// The pool is a copy, and each pick is erased from it, so no hero stands in a team twice. A pool
// of fewer than five gives a smaller team.
BattleTeam randomTeam(std::vector<const HeroRow*> pool, int level, Random& random) {
  BattleTeam team;
  std::vector<int> taken;
  const auto isFree = [&](int slot) { return std::ranges::find(taken, slot) == taken.end(); };
  while (team.HeroList.size() < 5 && !pool.empty()) {
    const auto pick = pool.begin() + random.range(0, static_cast<int>(pool.size()) - 1);
    // Refers to the row in the table and not to the pool's entry, so it stays valid after the
    // erase.
    const HeroRow& hero = **pick;
    pool.erase(pick);
    // The first of his own positions that nobody has taken. The data must leave him one.
    taken.push_back(*std::ranges::find_if(hero.position, isFree));
    team.HeroList.push_back(battleHero(makeUnit(hero.id, level), taken.back()));
  }
  return team;
}

// Takes copies because the battle consumes its record; the caller can still count or reuse its
// teams. The seed goes into the record before the battle is made, and each caller numbers its
// battles from 1.
BattleResult fight(BattleTeam own, std::vector<BattleTeam> enemies, int seed) {
  BattleRecord record;
  record.CombatType = COMBAT_TYPE_FORCE;
  record.Auto = true;
  record.Info.RandomSeed = seed;
  record.Info.Self.push_back(std::move(own));
  record.Info.Enemy = std::move(enemies);
  Battle battle(std::move(record), gameRows());
  battle.fight();
  return battle.result();
}

void compareHeroes(int level, int rarity) {
  constexpr int battles = 2000;
  struct Tally {
    int fought{}, won{};
  };
  std::map<int, Tally> tallies;
  const std::vector<const HeroRow*> pool = heroesOf(rarity);
  Random random;
  int rounds = 0, wins = 0;
  for (int seed = 1; seed <= battles; ++seed) {
    const BattleTeam own = randomTeam(pool, level, random), enemy = randomTeam(pool, level, random);
    const BattleResult result = fight(own, {enemy}, seed);
    // Whatever isn't a defeat counts as a win for the own side.
    const bool won = result.Result != EBattleResult::Fail;
    rounds += result.Round;
    wins += won;
    for (const BattleTeam* team : {&own, &enemy})
      for (const BattleHeroDetail& hero : team->HeroList) {
        ++tallies[hero.TemplateId].fought;
        // True for the heroes of the winning side: after a defeat, won is false and so is team ==
        // &own for the enemy, which makes them equal.
        tallies[hero.TemplateId].won += won == (team == &own);
      }
  }
  std::printf("%.1f rounds, the player wins %d%%\n", double(rounds) / battles, 100 * wins / battles);
  std::vector<std::pair<int, int>> order;
  // Only heroes who have fought have an entry, so nothing is divided by zero. Sorting pairs puts
  // the highest share first and, at equal shares, the higher id.
  for (const auto& [id, tally] : tallies) order.emplace_back(100 * tally.won / tally.fought, id);
  std::ranges::sort(order, std::greater());
  for (const auto& [share, id] : order)
    std::printf("%3d%%  %d %s\n", share, id, mxHeroTable.getRecord(id)->name.str().c_str());
}

// One hero at first, five from the fourth chapter on; rarer ones as the player draws more.
std::vector<const HeroRow*> usualHeroes(int stage) {
  if (stage >= 200'000) return heroesOf(ERarityType::SSR);
  std::vector<const HeroRow*> heroes;
  if (stage >= 80'000) {
    heroes = heroesOf(ERarityType::SR);
    // From 130'000 on the rarer heroes join the pool instead of replacing it; from 200'000 on they
    // are the only ones.
    if (stage >= 130'000) std::ranges::copy(heroesOf(ERarityType::SSR), std::back_inserter(heroes));
    return heroes;
  }
  // Each hero joins at the stage beside him and stays: stage 10'003 has 2105 and 2103, stage
  // 30'003 has all five.
  constexpr std::pair<int, int> joins[] = {{0, 2105}, {10'003, 2103}, {10'004, 4104}, {20'003, 1101}, {30'003, 3103}};
  for (const auto& [from, hero] : joins)
    if (stage >= from) heroes.push_back(mxHeroTable.getRecord(hero));
  return heroes;
}

void playCampaign() {
  constexpr int battles = 20;
  Random random;
  for (const ForceLevelRow& stage : mxForceLevelTable.records) {
    const std::vector<BattleTeam> waves = makeWaves(stage);
    // He is taken to be as strong in level as the last enemy of the stage.
    const int level = mxForceNpcTable.getRecord(stage.npcList.back())->lv;
    int wins = 0, rounds = 0;
    for (int seed = 1; seed <= battles; ++seed) {
      // A new team for each battle, so that the share of wins doesn't hang on one lucky choice.
      BattleTeam own = randomTeam(usualHeroes(stage.id), level, random);
      // 80.0 keeps the fraction: level 40 gives 1 / 1.5, about 0.67, and level 80 gives 0.5.
      own.Factor = 1 / (1 + level / 80.0);  // gear doubles what a hero can do in the end
      const BattleResult result = fight(own, waves, seed);
      wins += result.Result != EBattleResult::Fail;
      rounds += result.Round;
    }
    std::printf("%d  level %d  %zu waves  %.1f rounds  %d%%\n", stage.id, level, waves.size(), double(rounds) / battles,
                100 * wins / battles);
  }
}
}  // namespace

int main(int argc, char** argv) {
  // Must come first, as both reports read the tables.
  g_DataConfig.init();
  if (argc > 1)
    compareHeroes(toInt(argv[1]), argc > 2 ? toInt(argv[2]) : 0);
  else
    playCampaign();
}
