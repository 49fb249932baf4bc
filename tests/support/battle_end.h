// The end of a battle without the battle before it, for tests of the windows that follow.
#pragma once
#include "gamecore/combat/result_info.h"
#include "gamecore/combat_system.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/game_data.h"

// The heroes stand on the field; the later one is in his team, the more he has done.
inline void endBattle(int combatType, int result, std::vector<Award> awards = {},
                      const std::vector<int>& heroes = {2014, 2002, 2009, 1002, 4010},
                      int stage = g_GameData->ForceInfo->LevelId) {
  BattleTeam team{.RoleBaseInfo = BattleRole{.RoleName = "Wanderer", .Level = 70, .HeadId = 2014, .FV = 1286400}};
  for (int slot = 1; const int hero : heroes) {
    team.HeroList.push_back(
        {.Index = slot, .TemplateId = hero, .Level = 70, .AttrList = {{4, 1, 128650, 3}, {5, 1, 999950, 3}}});
    slot += 2;
  }
  const BattleInfo info{.Self = {team}, .Enemy = {team}};
  g_CombatSystem->startBattle(json::object{{"LevelId", stage}, {"BattleInfo", toJson(info)}}, combatType);
  g_CombatSystem->battle()->forEachHero([](mxHero& hero) {
    hero.damageStat = 123456 * hero.slot();
    hero.behitStat = 5000 * (10 - hero.slot());
  });
  g_CombatSystem->combatData.setBalanceAwards(json::object{{"UUID", "u7"}}, result, std::move(awards));
  showBalance();
}

// A fight against a boss as the server lists it.
inline Json bossRecord(const std::string& name, double time) {
  ResultTeam team{.RoleBaseInfo = {.RoleName = name, .Level = 61, .FV = 1420650, .HeadId = 1001}, .HeroList = {}};
  for (const int hero : {1001, 1002, 3014}) team.HeroList.push_back({{.TemplateId = hero}, {hero * 100.0, 50, 0, 0}});
  const ResultInfo result{{}, EFuncType::WorldBoss, EBattleResult::Fail, {team}, {team}};
  return json::object{
      {"RoleBaseInfo", toJson(team.RoleBaseInfo)}, {"Hurt", 98765432}, {"Time", time}, {"ResultInfo", toJson(result)}};
}
