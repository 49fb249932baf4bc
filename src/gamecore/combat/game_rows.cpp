/*
 * Copies the loaded game tables into the one BattleTables that battles read. makeRows goes through
 * them table by table, and gameRows keeps the result for the rest of the run.
 */
#include "gamecore/combat/game_rows.h"

#include "gamecore/equip/talisman_tables.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/arms_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"

static BattleTables makeRows() {
  BattleTables rows;
  // Fields are filled by position, here and below, so their order must follow the structs in
  // battle_tables.h. If an id occurs twice, the later row stays.
  for (const HeroRow& hero : mxHeroTable.records)
    rows.heroes[hero.id] = {hero.id,      hero.name, hero.heroType, hero.attackType,
                            hero.country, hero.sex,  hero.avatarId, hero.skillSequence};
  for (const HeroSkillRow& skill : mxHeroSkillTable.records)
    rows.skills[skill.id] = {
        skill.id,           double(skill.baseRatio),  double(skill.baseVar), double(skill.growthVar),
        skill.riseEffectId, skill.riseAttackEffectId, skill.hitEffectId,     skill.targetEffectId,
        skill.flyEffectId};
  for (const HeroBuffRow& buff : mxHeroBuffTable.records)
    rows.buffs[buff.id] = {buff.id,         buff.name,     buff.param1,    buff.param2, buff.round, buff.removeWhenDied,
                           buff.replaceadd, buff.canClear, buff.bossImmune};
  for (const FormationSkillRow& skill : mxFormationSkillCsvTable.records)
    rows.formationSkills[skill.id] = {skill.id, skill.base1, skill.lvlFactor};
  for (const TalismanAbilityRow& ability : mxTalismanAbilityTable.records)
    rows.talismanAbilities[ability.id] = {ability.id, ability.buffId, ability.param};
  // Levels are asked for from 1 upwards until there is no record, so a gap would cut off the
  // higher levels of that type.
  for (const int type : {EHeroType::STR, EHeroType::INT, EHeroType::VIT})
    for (int level = 1; const NpcAttrRow* attr = mxNpcShowTable.getAttrRecord(type, level); ++level) {
      // Named first, so that begin and end come from the same object.
      const auto values = attr->values();
      rows.npcAttrs.push_back({type, level, {values.begin(), values.end()}});
    }
  // The level is not stored: a row's place in the list stands for it, so the order of the records
  // matters.
  for (const ArmsLevelRow& level : mxArmsLevelTable.records) rows.armsSuppress.push_back(level.suppress);
  for (const ArmsRelationRow& row : mxArmsRelationTable.records)
    rows.armsRelation.push_back({row.matrix1, row.matrix2, row.matrix3, row.matrix4, row.matrix5});
  return rows;
}

const BattleTables& gameRows() {
  // Built once, even if several threads ask first together. Later changes to the game tables do
  // not show up here.
  static const BattleTables rows = makeRows();
  return rows;
}
