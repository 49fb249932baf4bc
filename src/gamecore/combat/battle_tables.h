// The rows of the game's data that a battle asks for, in a form of its own: a battle runs without the game around it,
// and a battle file can bring its rows along and stay the same fight when the game's data change.
#pragma once
#include "gamebase/record.h"
#include "gamebase/types.h"

struct BattleTables {
  struct Hero {
    int id{};
    std::string name{};
    int heroType{EHeroType::STR}, attackType{EAttackType::Physic}, country{ECountryType::Wei}, sex{1}, avatarId{};
    std::vector<int> skillSequence{0, 2};  // the rotation of its turns, by skill index
    FIELDS(id, name, heroType, attackType, country, sex, avatarId, skillSequence)
  };
  struct Skill {
    int id{};
    double baseRatio{100}, baseVar{}, growthVar{};
    int riseEffectId{}, riseAttackEffectId{}, hitEffectId{}, targetEffectId{}, flyEffectId{};
    FIELDS(id, baseRatio, baseVar, growthVar, riseEffectId, riseAttackEffectId, hitEffectId, targetEffectId,
           flyEffectId)
  };
  struct Buff {
    int id{};
    std::string name{};
    double param1{}, param2{};
    int round{2}, removeWhenDied{1}, replaceadd{1}, canClear{1}, bossImmune{};
    FIELDS(id, name, param1, param2, round, removeWhenDied, replaceadd, canClear, bossImmune)
  };
  struct FormationSkill {
    int id{};
    double base1{}, lvlFactor{};
    FIELDS(id, base1, lvlFactor)
  };
  struct TalismanAbility {
    int id{}, buffId{};
    double param{};
    FIELDS(id, buffId, param)
  };
  struct NpcAttr {
    int heroType{}, level{};
    std::vector<double> values{};  // fifteen, in the order of EAttrType
    FIELDS(heroType, level, values)
  };

  std::unordered_map<int, Hero> heroes{};
  std::unordered_map<int, Skill> skills{};
  std::unordered_map<int, Buff> buffs{};
  std::unordered_map<int, FormationSkill> formationSkills{};
  std::unordered_map<int, TalismanAbility> talismanAbilities{};
  std::vector<NpcAttr> npcAttrs{};               // for battles built on the device
  std::vector<double> armsSuppress{};            // by troop level, from 1
  std::vector<std::vector<int>> armsRelation{};  // [attacker][target], both from 1: 1 where the attacker counters it
  FIELDS(heroes, skills, buffs, formationSkills, talismanAbilities, npcAttrs, armsSuppress, armsRelation)

  // Rows that a battle file brings go before these.
  void add(const BattleTables& more);

  template <class Row>
  static const Row* find(const std::unordered_map<int, Row>& rows, int id) {
    const auto found = rows.find(id);
    return found == rows.end() ? nullptr : &found->second;
  }
  double suppressOf(int armsLevel) const;
  bool isWeaked(int attackerArms, int targetArms) const;
};
