/*
 * Builds the teams for a fight: battleHero gives a hero its fighting form, and the builders of
 * teams set such heroes on their slots. Enemies come from table rows through makeNpcTeam, either
 * as the waves of a stage or scaled to a wanted power. The player's team follows the stored layout
 * instead.
 */
#include "practice/teams.h"

#include <cmath>
#include <map>

#include "engine/lists.h"
#include "gamecore/combat/skill.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/player/owned_list.h"
#include "practice/growth/artifacts.h"
#include "practice/hero_value.h"
#include "practice/refusal.h"

BattleHeroDetail battleHero(const HeroInfo& hero, int slot) {
  auto detail = fromJson<BattleHeroDetail>(toJson(hero.HeroBaseInfo));
  detail.Index = slot;
  for (const HeroSkillInfo& skill : hero.SkillList)
    detail.SkillList.push_back({skill.SkillId, skill.Level, skill.Index});
  detail.AttrList = fromJson<std::vector<BattleTriple>>(toJson(hero.AttrList));
  std::map<int, int> suits;
  for (const WornMowen& worn : hero.MowenList)
    if (const MowenRow* inscription = mxMowenTable.getRecord(worn.Mowen.TemplateId)) ++suits[inscription->suitId];
  for (const auto& [id, pieces] : suits)
    if (const MowenSuitRow* suit = mxMowenSuitTable.getRecord(id)) {
      // The tests don't exclude each other: four pieces of a suit give both buffs, three only the
      // first, and two pairs the first of each suit.
      if (pieces >= 2 && suit->buff2) detail.BuffList.push_back({suit->buff2});
      if (pieces >= 4 && suit->buff4) detail.BuffList.push_back({suit->buff4});
    }
  return detail;
}

BattleTeam makeNpcTeam(const NpcTeamRow& team, bool withBoss, double share) {
  const double strength = team.diff * share;
  BattleTeam enemies;
  // The strength goes into this factor and into FV, not into the attributes: diff 2 with share 1.5
  // makes 1/3 here and triples FV. It must not be 0.
  enemies.Factor = 1 / strength;
  double value = 0;
  for (const auto& [slot, id] : {std::pair(1, team.p1), {3, team.p3}, {5, team.p5}, {7, team.p7}, {9, team.p9}}) {
    if (id == 0) continue;
    BattleHeroDetail& enemy = enemies.HeroList.emplace_back(battleHero(makeUnit(id, team.lv), slot));
    // Slots stay below 10, so the ids within a team differ: team 12 has 123 on slot 3.
    enemy.HeroId = team.id * 10LL + slot;
    if (withBoss && slot == team.boss) enemy.State = EBattleHeroState::Boss;
    enemy.FV *= strength;
    value += enemy.FV;
  }
  // Changes the team's value only; the lone hero keeps its own FV.
  if (enemies.HeroList.size() == 1) value *= unitOf(enemies.HeroList.front().TemplateId).worthAlone;
  enemies.RoleBaseInfo.emplace().Level = team.lv;
  enemies.RoleBaseInfo->FV = std::floor(value);
  return enemies;
}

BattleTeam makeTeamOfPower(NpcTeamRow team, double power, bool withBoss) {
  // With diff 1 the first build measures the plain team. If that is worth 2000 and 5000 is wanted,
  // diff becomes 2.5. The row is a copy, so the caller's stays as it was.
  team.diff = 1;
  team.diff = power / makeNpcTeam(team, withBoss).RoleBaseInfo->FV;
  BattleTeam enemies = makeNpcTeam(team, withBoss);
  // Only the factor changes; the FV shown stays near the wanted power.
  enemies.Factor /= kUpperHand;
  return enemies;
}

// As `build/balance` tells it. Between two levels it grows by the same factor.
double usualPower(int level) {
  static constexpr std::pair<int, double> known[]{{1, 480},     {3, 1600},    {5, 2900},    {8, 4900},    {16, 13000},
                                                  {20, 18500},  {25, 27000},  {30, 33500},  {35, 40000},  {40, 47500},
                                                  {45, 59000},  {50, 78000},  {55, 104000}, {60, 138000}, {65, 176000},
                                                  {70, 210000}, {75, 234000}, {80, 265000}, {100, 700000}};
  // Finds the first entry above the level, so the one before it must exist: level 1 is the lowest
  // allowed. Level 10 lies 2/8 of the way from 8 to 16, which gives 4900 * (13000 / 4900)^0.25,
  // about 6250. From 100 on the last value holds.
  const auto next = std::ranges::upper_bound(known, level, {}, &std::pair<int, double>::first);
  if (next == std::end(known)) return std::prev(next)->second;
  const auto& [from, low] = *std::prev(next);
  const auto& [to, high] = *next;
  return low * std::pow(high / low, double(level - from) / (to - from));
}

std::vector<BattleTeam> makeWaves(const ForceLevelRow& stage, double share) {
  // The lone rebel of the very first stage has to stand until the first big skill is ready.
  if (stage.id == mxForceLevelTable.getFirstId(1)) share *= 3;
  std::vector<BattleTeam> waves;
  for (const int id : stage.npcList)
    waves.push_back(
        makeNpcTeam(needRow(mxForceNpcTable.getRecord(id)), generalOf(stage) && id == stage.npcList.back(), share));
  return waves;
}

BattleTeam makePlayerTeam(const GameData& data) {
  BattleTeam team{.RoleBaseInfo = fromJson<BattleRole>(toJson(*data.RoleBaseInfo))};
  int slot = 0;
  for (const int heroTid : data.BattleLayout->Layout) {
    // Counted before the hero is looked up, so an entry without an owned hero leaves its slot
    // empty and the others stay in place.
    ++slot;
    if (const HeroInfo* hero = findByKey(data.HeroList, heroTid)) team.HeroList.push_back(battleHero(*hero, slot));
  }
  for (BattleHeroDetail& hero : team.HeroList) append(hero.BuffList, artifactEffects(data));
  for (const FormationDetail& formation : data.FormationInfo->FormationList)
    if (formation.FormationId == data.BattleLayout->FormationId)
      team.Formation = fromJson<BattleFormation>(toJson(formation));
  team.BuffList.emplace();
  return team;
}
