/*
 * Works out which formations offer the player something to do, from the tables, his formations and
 * what he owns. Three checks cover activation, upgrade and active skill; getHeroNotify joins them
 * for one formation, and hasRedPoint asks it row by row until one says yes. Results are not
 * stored, so each call sees the current state.
 */
#include "gamecore/formation/tech_handler.h"

#include "gamebase/version.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"

namespace {
bool canPayGrade(int formationId, int grade) {
  // A grade without a row cannot be paid, which also ends the upgrades after the last grade.
  const FormationGradeRow* row = mxFormationGradeCsvTable.getRecordByGrade(formationId, grade);
  return row && g_Self->kDataChange->owns(row->costList);
}
}  // namespace

bool mxTechHandler::getTechCanActive(int formationId) const {
  // Activation costs what the row of grade 1 asks.
  return mxFormationCsvTable.getRecord(formationId) && !g_Self->kFormation->isTechOpen(formationId) &&
         canPayGrade(formationId, 1);
}

bool mxTechHandler::getTechCanUpgrade(int formationId) const {
  const FormationDetail* formation = g_Self->kFormation->getFormationDetail(formationId);
  // The lower cap wins: 100 level rows and a role limit of 80 stop a formation at 80.
  if (!formation || !mxFormationCsvTable.getRecord(formationId) ||
      formation->Level >= std::min(mxFormationUpgradeCsvTable.getMaxLevel(), g_VersionMgr.getMaxRoleLevel()))
    return false;
  // At the end of a grade only the next grade leads on.
  const FormationGradeRow* step = mxFormationGradeCsvTable.getRecord(formationId, formation->Level);
  // Suppose grade 2 ends at level 20. At level 20 and grade 2 the cost of grade 3 decides; once
  // the grade is 3, the same row no longer holds the formation back and level 21 is checked below.
  if (step && step->grade == formation->Grade) return canPayGrade(formationId, formation->Grade + 1);
  const FormationLevelRow* next = mxFormationUpgradeCsvTable.getRecord(formation->Level + 1);
  // A formation cannot rise above the player's own level, hence the strict comparison.
  return next && formation->Level < g_Self->getLevel() &&
         g_Self->kMoneyHandler->hasEnoughMoney(EMoneyType::FormationExp, next->exp);
}

bool mxTechHandler::getTechCanActSkill(int formationId) const {
  const FormationDetail* formation = g_Self->kFormation->getFormationDetail(formationId);
  if (!formation || mxFunHelper.isLockNoTip(EFuncType::FormationSkill) ||
      !mxFormationSkillCsvTable.getRecord(formation->ActSkill.SkillId))
    return false;
  const FormationActSkillRow* next = mxFormationActSkillUpgradeTable.getRecord(formation->ActSkill.Level + 1);
  // The test for an empty list must stay ahead of front().
  return next && next->formationLvl <= formation->Level && !next->costList.empty() &&
         g_Self->kDataChange->owns({next->costList.front()});
}

bool mxTechHandler::getHeroNotify(int formationId) const {
  return getTechCanActive(formationId) || getTechCanUpgrade(formationId) || getTechCanActSkill(formationId);
}

bool mxTechHandler::hasRedPoint() const {
  return !mxFunHelper.isLockNoTip(EFuncType::Formation) &&
         std::ranges::any_of(mxFormationCsvTable.records,
                             [this](const FormationRow& formation) { return getHeroNotify(formation.id); });
}
