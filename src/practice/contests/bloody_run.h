// A run of the fight to the end as the server keeps it, and what its heroes are worth in a battle.
#pragma once
#include "engine/random.h"
#include "gamecore/combat/battle_info.h"
#include "gamecore/contests/bloody_handler.h"
#include "practice/rules.h"

struct BloodyRun {
  static constexpr std::string_view kName = "bloodyRun";
  BloodyTeamInfo team, enemies;
  long long enemyId{};
  std::vector<int> pool;  // the heroes that its shop offers: few enough to meet them again
  BloodyShopInfo shop;
  int refreshes{};   // since the last fight
  int settleFood{};  // what the last fight brought
  bool isOver{};     // but still told, for its summary
  FIELDS(team, enemies, enemyId, pool, shop, refreshes, settleFood, isOver)
};

// The run that can be played now; without one, the player is refused.
BloodyRun& runningBloody(Player& player);
// Every answer tells the whole state, besides what the rule itself has to say.
Work withBloodyInfo(Work work);

// New goods in all places but the locked ones; the wins open theirs.
void stockBloodyShop(BloodyRun& run, int wins);

// A team as somebody might have bought it for so much food.
BloodyTeamInfo boughtBloodyTeam(int food, Random& luck);
std::vector<int> drawBloodyHeroes(size_t count, Random& luck);
void addBloodyCopies(BloodyHero& hero, int copies);

HeroInfo bloodyUnit(const BloodyHero& hero);
BattleTeam bloodyBattleTeam(const BloodyTeamInfo& team, const RoleBaseInfo& leader);
// The hero tip's record.
json::object bloodyHeroDetail(const BloodyHero& hero);
