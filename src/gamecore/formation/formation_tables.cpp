/*
 * Defines the formation tables and answers the questions that take more than a plain lookup by
 * key, such as which formation has a skill or which grade ends at a level. Where no row is found,
 * the methods return a fallback such as an empty list, -1 or a null pointer, so callers must
 * expect these.
 */
#include "gamecore/formation/formation_tables.h"

#include "engine/lists.h"
#include "gamebase/version.h"

Formations mxFormationCsvTable{"config/formation/qn_formationCsv", leaveOutFormationsToCome, by<&FormationRow::id>};
FormationActSkills mxFormationActSkillUpgradeTable{"config/formation/qn_formationActSkillUpgradeCsv",
                                                   by<&FormationActSkillRow::lvl>};
Table<FormationAttrRow> mxFormationAttrCsvTable{"config/formation/qn_formationAttrCsv",
                                                by<&FormationAttrRow::id, &FormationAttrRow::lvl>};
FormationGrades mxFormationGradeCsvTable{"config/formation/qn_formationGradeCsv",
                                         by<&FormationGradeRow::id, &FormationGradeRow::grade>};
FormationSkills mxFormationSkillCsvTable{"config/formation/qn_formationSkillCsv", by<&FormationSkillRow::id>};
FormationLevels mxFormationUpgradeCsvTable{"config/formation/qn_formationUpgradeCsv"};

void leaveOutFormationsToCome(std::vector<FormationRow>& rows) {
  std::erase_if(rows, [](const FormationRow& row) {
    // Formation 6 needs both switches: with the race open and Tech6 closed only 6 goes, with the
    // race closed everything from 5 up goes.
    return (row.id >= 5 && !g_VersionMgr.isOpen_CrossGradeRace()) || (row.id == 6 && !g_VersionMgr.isOpen_Tech6());
  });
}

int Formations::getFormationId(int skillId) const {
  const auto found = findIf(records, [skillId](const FormationRow& row) {
    return row.actSkill == skillId || contains(row.pasSkill, skillId);
  });
  return found ? found->id : 1;
}

std::vector<int> Formations::getAllSkillId(int formationId) const {
  const FormationRow* formation = getRecord(formationId);
  if (!formation) return {};
  // The active skill comes first, then the passive ones in the row's order.
  std::vector<int> skills{formation->actSkill};
  append(skills, formation->pasSkill);
  return skills;
}

std::string Formations::getFormationBigSkillIcon(int formationId) const {
  const FormationRow* formation = getRecord(formationId);
  const FormationSkillRow* skill = formation ? mxFormationSkillCsvTable.getRecord(formation->actSkill) : nullptr;
  return skill ? skill->icon : "image/qn_icon/invalid/invald.png";
}

int FormationActSkills::getLimitLevel(int level) const {
  const FormationActSkillRow* row = getRecord(level);
  return row ? row->formationLvl : -1;
}

// This hides the table's own lookup, which takes the same argument types but expects a grade
// second. Here the second number is a level, and only the exact level at which a grade ends finds
// a row; levels in between give null.
const FormationGradeRow* FormationGrades::getRecord(int formationId, int level) const {
  const auto grades = getRecords(formationId);
  return findIn(grades, level, &FormationGradeRow::lvl);
}

std::string FormationSkills::getSkillLabel(int skillId, int level) const {
  const FormationSkillRow* skill = getRecord(skillId);
  if (!skill) return "";
  // A passive skill's text stands as written. Others get their value filled in: base1 10 and
  // lvlFactor 2 at level 5 give 20.
  return skill->type == ESkillType::Passive ? skill->desc.str() : fillText(skill->desc, skill->value(level));
}
