/*
 * Pits random teams against each other on Auto and tallies how often each hero's side won.
 * heroesOf gathers the pool once, randomTeam draws both sides from it, and fight runs the battle
 * to its end with the round's number as its seed. Whatever isn't Fail counts as a win for the own
 * side.
 */
#include "random_teams.h"

#include <cstdio>
#include <map>

#include "engine/random.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/hero/hero_table.h"
#include "practice/hero_value.h"
#include "practice/teams.h"

namespace {
std::vector<const HeroRow*> heroesOf(int rarity) {
  std::vector<const HeroRow*> heroes;
  for (const HeroRow* hero : mxHeroTable.getNeedShowList())
    if (rarity == 0 || hero->rarity == rarity) heroes.push_back(hero);
  return heroes;
}

// The pool comes by value, since each pick is struck from it and can't be drawn twice for one
// team. A pool of three gives a team of three.
BattleTeam randomTeam(std::vector<const HeroRow*> pool, int level, Random& random) {
  BattleTeam team;
  std::vector<int> taken;
  const auto isFree = [&](int slot) { return std::ranges::find(taken, slot) == taken.end(); };
  while (team.HeroList.size() < 5 && !pool.empty()) {
    const auto pick = pool.begin() + random.range(0, static_cast<int>(pool.size()) - 1);
    const HeroRow& hero = **pick;
    pool.erase(pick);
    // The first of the hero's positions that is still free: with {1, 2} and 1 taken, he gets 2.
    taken.push_back(*std::ranges::find_if(hero.position, isFree));
    team.HeroList.push_back(battleHero(makeUnit(hero.id, level), taken.back()));
  }
  return team;
}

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
}  // namespace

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
    const bool won = result.Result != EBattleResult::Fail;
    rounds += result.Round;
    wins += won;
    for (const BattleTeam* team : {&own, &enemy})
      for (const BattleHeroDetail& hero : team->HeroList) {
        ++tallies[hero.TemplateId].fought;
        // An enemy hero wins when the player doesn't. A hero on both sides of a battle gets two
        // fights and one win.
        tallies[hero.TemplateId].won += won == (team == &own);
      }
  }
  std::printf("%.1f rounds, the player wins %d%%\n", double(rounds) / battles, 100 * wins / battles);
  std::vector<std::pair<int, int>> order;
  // Whole percents, cut off: 2 of 3 gives 66. An entry has at least one fight, so the division
  // holds.
  for (const auto& [id, tally] : tallies) order.emplace_back(100 * tally.won / tally.fought, id);
  std::ranges::sort(order, std::greater());
  for (const auto& [share, id] : order)
    std::printf("%3d%%  %d %s\n", share, id, mxHeroTable.getRecord(id)->name.str().c_str());
}
