/*
 * Answers questions about the campaign by setting the player's progress in ForceInfo against the
 * stage, chapter and target tables. The last level beaten decides what is passed and what comes
 * next; the chapter states add stars and chests. The red point combines these answers, and
 * updateForceInfoData replaces the progress as a whole.
 */
#include "gamecore/modes/force_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/log.h"
#include "gamebase/events.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"

// A level that no chapter state lists counts as 0 stars.
int ForceInfo::starsOf(int level) const {
  for (const ForceChapterState& chapter : ForceList)
    for (const ForceLevelState& state : chapter.LevelList)
      if (state.LevelId == level) return state.Star;
  return 0;
}

ForceLevel mxForceHandler::getCurForceLevelId() const {
  // Before any progress has arrived, level and chapter are both 0.
  if (!g_GameData->ForceInfo) return {};
  const int passed = g_GameData->ForceInfo->LevelId;
  const int next = mxForceLevelTable.getNextId(passed);
  const ForceLevelRow* level = mxForceLevelTable.getRecord(next != 0 ? next : passed);
  if (!level) warnOnce("no campaign stage " + numText(passed));
  return level ? ForceLevel{level->id, level->fid} : ForceLevel{};
}

bool mxForceHandler::isForcePass(int chapter) const {
  return mxForceLevelTable.isPassed(chapter, g_GameData->ForceInfo->LevelId);
}

bool mxForceHandler::isForceUnLock(int chapter) const {
  const ForceRow* const row = mxForceTable.getRecord(chapter);
  return row && (isForcePass(chapter) || g_Self->getLevel() >= row->roleLvl);
}

int mxForceHandler::getPassLevelsByForceId(int chapter) const {
  const ForceLevel next = getCurForceLevelId();
  const int levels = static_cast<int>(mxForceLevelTable.getRecordsByFid(chapter).size());
  if (chapter != next.chapter) return chapter < next.chapter ? levels : 0;
  // The last four digits number the stage within its chapter: if 30004 is next, 4 - 1 = 3 are
  // passed. The isForcePass test matters after the very last stage, which then remains the next
  // one and would be counted as not beaten.
  return isForcePass(chapter) ? levels : next.level % 10'000 - 1;
}

const ForceChapterState* mxForceHandler::getForceState(int chapter) const {
  const auto& chapters = g_GameData->ForceInfo->ForceList;
  return findIn(chapters, chapter, &ForceChapterState::ForceId);
}

int mxForceHandler::getStarsByLevelId(int level) const { return g_GameData->ForceInfo->starsOf(level); }

int mxForceHandler::getStarsByForceId(int chapter) const {
  int stars = 0;
  if (const ForceChapterState* state = getForceState(chapter))
    for (const ForceLevelState& level : state->LevelList) stars += level.Star;
  return stars;
}

bool mxForceHandler::isForcePerfect(int chapter) const {
  const ForceRow* const row = mxForceTable.getRecord(chapter);
  return row && getStarsByForceId(chapter) >= row->awardStar;
}

// A chapter without a state has had no chest taken, so it counts as still having one.
bool mxForceHandler::hasChest(int chapter) const {
  const ForceChapterState* const state = getForceState(chapter);
  return !state || state->StarAward != ECommonState::END;
}

bool mxForceHandler::hasForceAwardNotify(int chapter) const {
  const ForceRow* const row = mxForceTable.getRecord(chapter);
  const ForceChapterState* const state = getForceState(chapter);
  return row && state && isForceUnLock(chapter) && state->StarAward == ECommonState::YES &&
         state->StarCount >= row->awardStar;
}

bool mxForceHandler::hasForceTargetNotify() const {
  const ForceTarget& target = g_GameData->ForceInfo->ForceTarget;
  // The target must lie above the last one taken and within the perfect count: with 3 taken and a
  // count of 5, a target of 5 qualifies and one of 6 does not.
  return mxForceTargetTable.getRecordBetween(target.TargetAward, target.PerfectCount) != nullptr;
}

bool mxForceHandler::hasRedPoint() const {
  // Targets are asked first, so theirs shows even while the lock on the campaign would silence the
  // chests.
  if (hasForceTargetNotify()) return true;
  return !mxFunHelper.isLockNoTip(EFuncType::Force) &&
         std::ranges::any_of(mxForceTable.records, [this](const auto& row) { return hasForceAwardNotify(row.id); });
}

void mxForceHandler::updateForceInfoData(const Json& info) {
  // An empty object is refused too, so the progress already held stays as it is.
  if (!info.is_object() || info.get_object().empty()) return echo("warning: invalid ForceInfo");
  g_GameData.edit().ForceInfo.set(fromJson<ForceInfo>(info));
  g_GameEventMgr.sendEvent(Event_Update_Force);
}

ForceSweep mxForceHandler::getForceCanFightSweep(int level) const {
  const int next = mxForceLevelTable.getNextId(g_GameData->ForceInfo->LevelId);
  // With 30004 next, 30004 can only be fought, 30005 not even that, and 30003 goes on to the line
  // below. When nothing is next, every level does.
  if (next != 0 && level >= next) return {level == next, false, false};
  return {true, true, getStarsByLevelId(level) == 3};
}
