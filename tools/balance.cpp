// Fights many battles between random teams and prints how long they last and how often each hero is among the winners:
//   build/balance LEVEL [RARITY] [BATTLES]
#include <cstdio>
#include <map>

#include "engine/random.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/data_config.h"
#include "gamecore/hero/hero_table.h"
#include "practice/hero_value.h"

namespace {
constexpr int kCampaign = 37;

BattleTeam randomTeam(std::vector<const HeroRow*> pool, int level, Random& random) {
  BattleTeam team;
  std::vector<int> taken;
  while (team.HeroList.size() < 5 && !pool.empty()) {
    const auto pick = pool.begin() + random.range(0, static_cast<int>(pool.size()) - 1);
    const HeroRow& hero = **pick;
    pool.erase(pick);
    const HeroInfo unit = makeUnit(hero.id, level);
    auto detail = fromJson<BattleHeroDetail>(toJson(unit.HeroBaseInfo));
    detail.SkillList = fromJson<std::vector<BattleSkill>>(toJson(unit.SkillList));
    detail.AttrList = fromJson<std::vector<BattleTriple>>(toJson(unit.AttrList));
    detail.Index =
        *std::ranges::find_if(hero.position, [&](int slot) { return std::ranges::find(taken, slot) == taken.end(); });
    taken.push_back(detail.Index);
    team.HeroList.push_back(detail);
  }
  return team;
}
}  // namespace

int main(int argc, char** argv) {
  const auto argument = [&](int place, int usual) { return argc > place ? toInt(argv[place]) : usual; };
  const int level = argument(1, 20), rarity = argument(2, 0), battles = argument(3, 1000);
  g_DataConfig.init();
  std::vector<const HeroRow*> pool;
  for (const HeroRow* hero : mxHeroTable.getNeedShowList())
    if (rarity == 0 || hero->rarity == rarity) pool.push_back(hero);

  Random random;
  struct Tally {
    int fought{}, won{};
  };
  std::map<int, Tally> tallies;
  int rounds = 0, wins = 0;
  for (int seed = 1; seed <= battles; ++seed) {
    BattleRecord record;
    record.CombatType = kCampaign;
    record.Auto = true;
    record.Info.RandomSeed = seed;
    record.Info.Self = {randomTeam(pool, level, random)};
    record.Info.Enemy = {randomTeam(pool, level, random)};
    Battle battle(record, gameRows());
    battle.fight();
    const BattleResult result = battle.result();
    const bool won = result.Result != EBattleResult::Fail;
    rounds += result.Round;
    wins += won;
    for (const auto& [team, victorious] : {std::pair(&record.Info.Self, won), {&record.Info.Enemy, !won}})
      for (const BattleHeroDetail& hero : team->at(0).HeroList) {
        ++tallies[hero.TemplateId].fought;
        tallies[hero.TemplateId].won += victorious;
      }
  }
  std::printf("level %d: %.1f rounds, the player wins %.0f%%\n", level, double(rounds) / battles,
              100.0 * wins / battles);
  std::vector<std::pair<double, int>> order;
  for (const auto& [id, tally] : tallies) order.emplace_back(100.0 * tally.won / tally.fought, id);
  std::ranges::sort(order, std::greater());
  for (const auto& [share, id] : order)
    std::printf("%3.0f%%  %d %s\n", share, id, mxHeroTable.getRecord(id)->name.str().c_str());
}
