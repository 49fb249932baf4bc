/*
 * Turns template ids into a complete battle description and hands it to the combat system. heroOf
 * makes one fighter, teamOf one side, and battleOf joins two sides under a freshly drawn seed.
 * trainingBattle, testBattle and CombatTest::play share this path and differ only in levels, role
 * data and formation numbers. startLocalBattle wraps the result as JSON under the key BattleInfo.
 */
#include "gamecore/local_battle.h"

#include <algorithm>

#include "engine/random.h"
#include "gamecore/combat_system.h"
#include "gamecore/hero/hero_table.h"

BaseTable<CombatTest> mxCombatTest{"config/qn_combatTestJson"};

namespace {
constexpr int kLowestSeed = 1'000'000, kHighestSeed = 99'999'999;

BattleHeroDetail heroOf(const HeroRow& row, int cell, int level) {
  BattleHeroDetail hero{.Index = cell,
                        .TemplateId = row.id,
                        .AvatarId = row.avatarId,
                        .Level = level,
                        .FV = 0,
                        .Arms = BattleArms{.Type = row.armsType, .Level = 1}};
  // A zero skill id is left out, but the slot number travels with the others: skills in slots 1
  // and 3 alone give two entries, still marked 1 and 3.
  for (int slot = 1; slot <= 5; ++slot)
    if (const int skill = row.skillId(slot)) hero.SkillList.push_back({skill, level, slot});
  return hero;
}

BattleTeam teamOf(const LocalTeam& heroes, int level, const BattleRole& role, int formationId, int skillId) {
  BattleTeam team{.RoleBaseInfo = role,
                  .Formation = BattleFormation{.FormationId = formationId, .Level = 2, .ActSkill = {skillId, 1}},
                  .BuffList = std::vector<BattleTriple>()};
  // An id without a hero row leaves its place empty and moves nobody: heroes in places 0 and 2
  // alone stand on cells 1 and 5.
  for (size_t place = 0; place < heroes.size(); ++place)
    if (const HeroRow* row = mxHeroTable.getRecord(heroes[place]))
      team.HeroList.push_back(heroOf(*row, LocalTeams::cellOf(place), level));
  return team;
}

BattleInfo battleOf(BattleTeam left, BattleTeam right) {
  return {.BattleType = EFuncType::Idle,
          .RandomSeed = commonRandom().range(kLowestSeed, kHighestSeed),
          .MaxRound = 20,
          .Self = {std::move(left)},
          .Enemy = {std::move(right)}};
}
}  // namespace

BattleInfo trainingBattle(const LocalTeams& teams, int leftLevel, int rightLevel) {
  const auto side = [](const LocalTeam& heroes, int level) {
    constexpr int noFormation = -1;
    // With -1 for the formation, the skill id comes to -1 * 100 + 1 = -99.
    return teamOf(heroes, level, {.Level = level, .HeadId = 1, .HeadFrameId = 1}, noFormation, noFormation * 100 + 1);
  };
  return battleOf(side(teams.left, leftLevel), side(teams.right, rightLevel));
}

BattleInfo testBattle(const LocalTeams& teams, int level) {
  return battleOf(teamOf(teams.left, level, {.FV = 66666}, 1, 201), teamOf(teams.right, level, {.FV = 66666}, 1, 201));
}

void startLocalBattle(const BattleInfo& info) {
  g_CombatSystem->startBattle(json::object{{"BattleInfo", toJson(info)}}, COMBAT_TYPE_LOCALTEST);
}

LocalTeams CombatTest::teams() const {
  LocalTeams teams;
  // A configured list longer than five is cut, and a shorter one leaves zeros on the remaining
  // places.
  std::copy_n(left.begin(), std::min(left.size(), teams.left.size()), teams.left.begin());
  std::copy_n(right.begin(), std::min(right.size(), teams.right.size()), teams.right.begin());
  return teams;
}

void CombatTest::play() const {
  g_CombatSystem->plan = {COMBAT_TYPE_LOCALTEST, 7};
  startLocalBattle(
      battleOf(teamOf(teams().left, level, {.FV = 1000}, 3, 102), teamOf(teams().right, level, {.FV = 1000}, 1, 102)));
}
