/*
 * Pins the look-ups of the formation, formation skill, grade and troop tables through the global
 * table objects, with no player entered. Keys without a row are asked beside known ones, because
 * the answer to a miss differs by look-up: a default id, a null pointer or -1.
 */
#include "gamecore/formation/formation_tables.h"

#include <gtest/gtest.h>

#include "game_tables.h"
#include "gamecore/hero/arms_tables.h"
#include "in_language.h"

namespace {
class FormationTables : public GameTables {};
}  // namespace

TEST_F(FormationTables, SkillsBelongToFormationsAndShowTheirValue) {
  const InLanguage english{ELanguageType::en};
  EXPECT_EQ(mxFormationCsvTable.getFormationId(305), 3);
  // Skill 305 gives 3, yet 999 gives 1 and not 9, so a caller cannot tell this answer from a real
  // skill of formation 1.
  EXPECT_EQ(mxFormationCsvTable.getFormationId(999), 1);
  EXPECT_EQ(mxFormationCsvTable.getAllSkillId(2).size(), 9u);
  EXPECT_EQ(mxFormationCsvTable.getFormationBigSkillIcon(9), "image/qn_icon/invalid/invald.png");
  EXPECT_NE(mxFormationSkillCsvTable.getSkillLabel(101, 1).find("17.5%"), std::string::npos);
  EXPECT_EQ(mxFormationSkillCsvTable.getSkillLabel(102, 1), getConfigTable("formationSkill.desc.102"));
}

TEST_F(FormationTables, GradesAndSkillLevelsNeedAFormationLevel) {
  EXPECT_EQ(mxFormationGradeCsvTable.getRecord(4, 100)->costList.at(0), (Award{EResourceType::Item, 4017401, 50}));
  EXPECT_EQ(mxFormationGradeCsvTable.getRecord(4, 95), nullptr);
  EXPECT_EQ(mxFormationGradeCsvTable.getRecordByGrade(1, 8)->lvl, 90);
  EXPECT_EQ(mxFormationActSkillUpgradeTable.getLimitLevel(12), 80);
  EXPECT_EQ(mxFormationActSkillUpgradeTable.getLimitLevel(13), -1);
}

TEST_F(FormationTables, TroopsCounterEachOther) {
  const struct {
    int attacker, target;
    bool weaked;
  } cases[] = {{EArmsType::Cavalry, EArmsType::Archer, true}, {EArmsType::Archer, EArmsType::Cavalry, false},
               {EArmsType::Magic, EArmsType::Magic, false},   {0, EArmsType::Magic, true},  // unknown troops shoot
               {EArmsType::Mauler, EArmsType::Marine, true},  {EArmsType::Cavalry, 0, false}};
  // Troop 0 counts as a shooter only when it attacks: as a target it is not weak to cavalry,
  // although archers are.
  for (const auto& [attacker, target, weaked] : cases)
    EXPECT_EQ(mxArmsTable.isWeaked(attacker, target), weaked) << attacker << " against " << target;
  EXPECT_EQ(mxArmsTable.getLevelName(8), "C");
  EXPECT_EQ(mxArmsTable.getLevelRecord(4).suppress, 0.2);
}
