// Battles for tests of the battle window, with the game's own rows.
#pragma once
#include "gamecore/combat_system.h"

// Strikes plainly, for `attack`, and has a big skill.
inline BattleHeroDetail fighter(int slot, double hp = 1e6, double attack = 100, int state = 0, int tid = 2105) {
  // The slot is the hero's id too, so heroes of one team need different slots. Skill ids come from
  // the template: 2105 gives 21050 and 21051.
  return {.Index = slot,
          .TemplateId = tid,
          .HeroId = slot,
          .Level = 42,
          .State = state,
          .SkillList = {{tid * 10, 1, 1}, {tid * 10 + 1, 1, 2}},
          .AttrList = {{EAttrType::HP, 1, hp, 3}, {EAttrType::PhysicAttack, 1, attack, 3}}};
}
inline BattleHeroDetail boss(double hp = 1e6) { return fighter(5, hp, 100, EBattleHeroState::Boss); }

inline BattleTeam waveOf(std::vector<BattleHeroDetail> heroes, double energy = 0) {
  return {.RoleBaseInfo = BattleRole{.RoleId = 7, .RoleName = "Lu Xun", .Level = 42, .HeadId = 2014, .FV = 186420},
          .Formation = BattleFormation{.FormationId = 1, .Level = 1, .ActSkill = {101, 1}, .Energy = energy},
          .HeroList = std::move(heroes)};
}

// As it stands, one fighter meets another in a single wave; each further element of a list is
// another wave.
struct StagedBattle {
  int type = COMBAT_TYPE_FORCEELITE;
  std::vector<BattleTeam> own{waveOf({fighter(1)})}, enemy{waveOf({fighter(1)})};  // waves
  int stage = 0, trial = 0;

  Battle& start() const {
    // The seed is fixed, so that each run of a test draws from the same start.
    const BattleInfo info{.RandomSeed = 11, .Self = own, .Enemy = enemy};
    g_CombatSystem->startBattle(json::object{{"LevelId", stage}, {"TrialType", trial}, {"BattleInfo", toJson(info)}},
                                type);
    // The battle belongs to g_CombatSystem; the caller only borrows it.
    return *g_CombatSystem->battle();
  }
};
