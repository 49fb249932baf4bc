// The formations: what their levels, grades and skills cost and bring.
#pragma once
#include <array>

#include "gamebase/table.h"

// Cells of the battle grid where heroes can stand: 1, 3, 5, 7 and 9.
inline constexpr std::array<int, 9> getFormationSlots = {1, 0, 1, 0, 1, 0, 1, 0, 1};

struct FormationRow {
  int id{};
  Text name, desc, descShort;
  std::string icon, path;  // path: what moves behind it in its window
  int actSkill{};
  std::vector<int> pasSkill;
  int attrId{};
  bool active{};  // from the start
  FIELDS(id, name, desc, descShort, icon, path, actSkill, pasSkill, attrId, active)
};
struct Formations : Table<FormationRow> {
  using Table::Table;
  int getFormationId(int skillId) const;  // the first formation when none has the skill
  std::vector<int> getAllSkillId(int formationId) const;
  std::string getFormationBigSkillIcon(int formationId) const;
};
void leaveOutFormationsToCome(std::vector<FormationRow>& rows);
extern Formations mxFormationCsvTable;

struct FormationActSkillRow {
  int lvl{};
  int formationLvl{};  // that it needs
  double rate{};       // the chance that a try succeeds
  std::vector<Award> costList;
  int bless{};
  double fvFactor{};
  FIELDS(lvl, formationLvl, rate, costList, bless, fvFactor)
};
struct FormationActSkills : Table<FormationActSkillRow> {
  using Table::Table;
  int getLimitLevel(int level) const;  // -1 beyond the highest
};
extern FormationActSkills mxFormationActSkillUpgradeTable;

// What a formation of a level gives every hero, by attribute.
struct FormationAttrRow {
  int id{}, lvl{};
  int at4{}, at5{}, at6{}, at7{}, at8{}, at9{}, at10{}, at11{}, at12{}, at13{}, at14{}, at15{};
  FIELDS(id, lvl, at4, at5, at6, at7, at8, at9, at10, at11, at12, at13, at14, at15)
};
extern Table<FormationAttrRow> mxFormationAttrCsvTable;

struct FormationGradeRow {
  int id{}, grade{};
  int lvl{};  // where a formation of this grade must rise to the next before it can go on
  std::vector<Award> costList;
  FIELDS(id, grade, lvl, costList)
};
struct FormationGrades : Table<FormationGradeRow> {
  using Table::Table;
  const FormationGradeRow* getRecord(int formationId, int level) const;
  const FormationGradeRow* getRecordByGrade(int formationId, int grade) const {
    return Table::getRecord(formationId, grade);
  }
};
extern FormationGrades mxFormationGradeCsvTable;

struct FormationSkillRow {
  int id{};
  int type{};  // ESkillType
  Text name, desc;
  std::string icon;
  double base1{}, lvlFactor{};
  int unlock{};  // the formation level that opens a passive skill
  int fvBase{};
  double value(int level) const { return base1 + lvlFactor * level; }
  FIELDS(id, type, name, desc, icon, base1, lvlFactor, unlock, fvBase)
};
struct FormationSkills : Table<FormationSkillRow> {
  using Table::Table;
  std::string getSkillLabel(int skillId, int level) const;
};
extern FormationSkills mxFormationSkillCsvTable;

struct FormationLevelRow {
  int lvl{}, exp{};
  FIELDS(lvl, exp)
};
struct FormationLevels : Table<FormationLevelRow> {
  using Table::Table;
  int getMaxLevel() const { return static_cast<int>(records.size()); }
};
extern FormationLevels mxFormationUpgradeCsvTable;
