/*
 * Decides which functions of the game the player can use, and words what still locks them. Rows
 * whose function this version keeps closed are taken out of the table, so that every later lookup
 * finds no row and treats the function as locked. Functions answers from the rows, partly with the
 * player's level and progress; FunHelper feeds that progress into isOpen and adds the tips. A
 * legion function has a second condition, the level of the legion.
 */
#include "gamecore/player/function_unlock.h"

#include "engine/settings.h"
#include "gamebase/bubble.h"
#include "gamebase/version.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/player_key.h"

Functions mxFunctionUnlockTable{"config/qn_functionUnlockCsv", leaveOutClosed, by<&FunctionRow::id>};
Table<LegionUnlockRow> mxLegionUnlockTable{"config/legion/qn_legionUnlockCsv", by<&LegionUnlockRow::id>};

namespace {
// Only functions with a switch of their own can be closed. Some share one: TalismanCast goes with
// Talisman, and TrialBoss with Mowen.
bool isClosed(int func) {
  switch (func) {
    case EFuncType::CrossGradeRace:
      return !g_VersionMgr.isOpen_CrossGradeRace();
    case EFuncType::FormationSkill:
      return !g_VersionMgr.isOpen_LegendStarUp();
    case EFuncType::Mirage:
      return !g_VersionMgr.isOpen_Mirage();
    case EFuncType::EquipStar:
      return !g_VersionMgr.isOpen_EquipStar();
    case EFuncType::Talisman:
    case EFuncType::TalismanCast:
      return !g_VersionMgr.isOpen_Talisman();
    case EFuncType::Artifact:
      return !g_VersionMgr.isOpen_Artifact();
    case EFuncType::Mowen:
    case EFuncType::TrialBoss:
      return !g_VersionMgr.isOpen_Mowen();
    default:
      return false;
  }
}

// Takes the first match in the order of the table, and null if there is none. Rows marked NoTip
// are never announced.
template <class Rows, class Test>
const FunctionRow* firstAnnounced(const Rows& rows, Test test) {
  for (const FunctionRow& row : rows)
    if (row.showTime != EFunShowTime::NoTip && test(row)) return &row;
  return nullptr;
}
}  // namespace

void leaveOutClosed(std::vector<FunctionRow>& rows) {
  std::erase_if(rows, [](const FunctionRow& row) { return isClosed(row.id); });
}

bool Functions::isOpen(int func, int level, int passedStage) const {
  const FunctionRow* row = getRecord(func);
  if (!row) return false;
  if (row->unlockType == EUnlockType::RoleLevel) return level >= row->unlockVal;
  // A row with any other unlock type is open from the start; only MainLevel still asks whether the
  // stage is passed.
  return row->unlockType != EUnlockType::MainLevel || mxForceLevelTable.isPassed(row->unlockVal, passedStage);
}

// Functions that open by role level, lowest first. Those beyond MAX_ROLE_LEVEL are left out, as
// nobody could reach them. The pointers lead into the table.
std::vector<const FunctionRow*> Functions::levelRecords() const {
  std::vector<const FunctionRow*> rows;
  for (const FunctionRow& row : records)
    if (row.unlockType == EUnlockType::RoleLevel && row.unlockVal <= MAX_ROLE_LEVEL) rows.push_back(&row);
  // Stable, so that functions of the same level keep their order in the table.
  std::ranges::stable_sort(rows, {}, &FunctionRow::unlockVal);
  return rows;
}

Functions::Neighbours Functions::getLastAndNextRecord() const {
  Neighbours found;
  for (const FunctionRow* row : levelRecords()) {
    // Relies on the ascending order: with unlock levels 10, 20 and 30, a player at 20 gets 20 as
    // last and 30 as next. Below the first level last stays null, and from the highest one on next
    // does.
    if (row->unlockVal > g_Self->getLevel()) {
      found.next = row;
      break;
    }
    found.last = row;
  }
  return found;
}

// The lowest function whose award is not taken yet. The player's level plays no part, so it may be
// open already or still ahead.
const FunctionRow* Functions::getNextFunction() const {
  for (const FunctionRow* row : levelRecords())
    if (row->unlockVal != 0 && row->showTime != EFunShowTime::NoTip && !g_Self->isFuncAwardGetted(row->id)) return row;
  return nullptr;
}

const FunctionRow* Functions::getCurNewFunction(int level) const {
  return firstAnnounced(records, [level](const FunctionRow& row) {
    // Equal and not at least: a function is new only at the very level that opens it.
    return row.unlockType == EUnlockType::RoleLevel && row.unlockVal == level;
  });
}

const FunctionRow* Functions::getMainLevelFunction() const {
  const ForceLevel next = g_Self->kForceHandler->getCurForceLevelId();
  // Goes on only when the next stage is the first of a chapter, with a number such as 4001. The
  // chapter before it is then just finished, hence chapter - 1 below: before chapter 4, functions
  // with unlockVal 3 are announced.
  if (next.level % 1000 != 1) return nullptr;
  return firstAnnounced(records, [&next](const FunctionRow& row) {
    return row.unlockType == EUnlockType::MainLevel && row.unlockVal == next.chapter - 1 &&
           getConfigValue(playerKey("_newfun_", row.id)) != "0";
  });
}

std::string Functions::getUnlockDesc(int func) const {
  const FunctionRow* row = getRecord(func);
  if (!row) return "";
  // Comes before the unlock type, because the legion boss has a text of its own whatever its row
  // says.
  if (func == EFuncType::LegionBoss) return text(11246);
  if (row->unlockType == EUnlockType::MainLevel) return text(11244, row->unlockVal);
  return row->unlockType == EUnlockType::RoleLevel ? text(11245, row->unlockVal) : "";
}

std::string Functions::getUnlockShortDesc(int func) const {
  const FunctionRow* row = getRecord(func);
  if (!row) return "";
  if (func == EFuncType::LegionBoss) {
    // The level named here is the legion's and comes from the other table, not from unlockVal.
    const LegionUnlockRow* boss = mxLegionUnlockTable.getRecord(ElegionFuncType::Boss);
    return boss ? text(11310, boss->legionLvl) : "";
  }
  if (row->unlockType == EUnlockType::MainLevel) return text(11309, row->unlockVal);
  return row->unlockType == EUnlockType::RoleLevel ? text(10460, row->unlockVal) : "";
}

bool FunHelper::isLockNoTip(int func) const {
  return !mxFunctionUnlockTable.isOpen(func, g_Self->getLevel(), g_GameData->ForceInfo->LevelId);
}

bool FunHelper::isLockAndTip(int func) const {
  const bool locked = isLockNoTip(func);
  // Without a row there is no condition to tell, so the function is locked without a tip.
  if (locked && mxFunctionUnlockTable.getRecord(func)) showLockTipWnd(static_cast<EFuncType>(func));
  return locked;
}

bool FunHelper::isLegionLockNoTip(int legionFunc) const {
  const LegionUnlockRow* row = mxLegionUnlockTable.getRecord(legionFunc);
  // Three things lock it: the legion function itself, a missing row, or a legion below the level
  // of the row. With legionLvl 5, a legion at 5 is enough.
  return isLockNoTip(EFuncType::Legion) || !row || g_Self->kLegionHandler->getMyLegionLevel() < row->legionLvl;
}

bool FunHelper::isLegionLockAndTip(int legionFunc) const {
  const LegionUnlockRow* row = mxLegionUnlockTable.getRecord(legionFunc);
  if (row && g_Self->kLegionHandler->getMyLegionLevel() >= row->legionLvl) return false;
  // An unknown legion function counts as locked too, but has no level or name to show.
  if (row) g_Bubble.bubbleInfo(text(10659, row->legionLvl, row->name.str()));
  return true;
}
