// The features of the game open step by step: at a player level, when a chapter of the campaign is passed, and those of
// a guild with the guild's level.
#pragma once
#include "gamebase/enum.h"
#include "gamebase/table.h"

ENUM(EUnlockType, RoleLevel = 1, MainLevel);
ENUM(EFunShowTime, Home, Imm, NoTip);

struct FunctionRow {
  int id{};  // EFuncType
  Text name, functionDesc;
  int unlockType{}, unlockVal{};      // EUnlockType, and the level or the chapter
  int showTime{EFunShowTime::NoTip};  // how its opening is announced
  std::vector<Award> awardList;
  FIELDS(id, name, functionDesc, unlockType, unlockVal, showTime, awardList)
};
struct Functions : Table<FunctionRow> {
  using Table::Table;
  // For a player of that level who has passed the campaign up to that stage.
  bool isOpen(int func, int level, int passedStage) const;
  // What levels open, in the order in which they do.
  std::vector<const FunctionRow*> levelRecords() const;
  struct Neighbours {
    const FunctionRow *last{}, *next{};  // the one opened last, and the one to open next
  };
  Neighbours getLastAndNextRecord() const;
  const FunctionRow* getNextFunction() const;  // the first whose award the player has not taken
  // What to announce now, for a level just reached or a chapter just passed.
  const FunctionRow* getCurNewFunction(int level) const;
  const FunctionRow* getMainLevelFunction() const;

  std::string getUnlockDesc(int func) const;
  std::string getUnlockShortDesc(int func) const;
};
// Features that this build has not opened stay locked for good.
void leaveOutClosed(std::vector<FunctionRow>& rows);
extern Functions mxFunctionUnlockTable;

struct LegionUnlockRow {
  int id{};  // ElegionFuncType
  Text name;
  int legionLvl{};
  FIELDS(id, name, legionLvl)
};
extern Table<LegionUnlockRow> mxLegionUnlockTable;

// Asked by every button that leads somewhere.
struct FunHelper {
  bool isLockNoTip(int func) const;
  bool isLockAndTip(int func) const;  // tells the player why
  bool isLegionLockNoTip(int legionFunc) const;
  bool isLegionLockAndTip(int legionFunc) const;
};
inline constexpr FunHelper mxFunHelper;
