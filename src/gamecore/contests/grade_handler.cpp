/*
 * Keeps the grade race record in the shared game data and derives the season's state, its
 * countdown text and the red points from it. A confirmed record can wait in `conGradeRaceData`
 * until `applyHeldRecord` passes it on to `updateGradeRaceInfo`, which stores it and tells the
 * listeners.
 */
#include "gamecore/contests/grade_handler.h"

#include <algorithm>

#include "gamebase/events.h"
#include "gamebase/time_text.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

int GradeFightInfo::count(EUpgradeRaceState outcome) const { return int(std::ranges::count(UpgradeRecord, outcome)); }

void RecordCodec<GradeStep>::read(GradeStep& step, const Json& value) {
  auto pair = fromJson<std::vector<int>>(value);
  // A short list is filled up with zeros and a longer one is cut, so both indexes below exist.
  pair.resize(2);
  step = {pair[0], pair[1]};
}

void mxGradeHandler::updateGradeRaceInfo(GradeRaceInfo info) {
  conGradeRaceData.reset();
  g_GameData.edit().GradeRaceInfo.set(std::move(info));
  g_GameEventMgr.sendEvent(Event_Update_GradeRaceInfo);
}

void mxGradeHandler::applyHeldRecord() {
  // The record is passed by value: the update resets the held one first, and a reference to it
  // would dangle.
  if (conGradeRaceData) updateGradeRaceInfo(*conGradeRaceData);
}

bool mxGradeHandler::isGradeRaceOpen() const {
  const auto& season = g_GameData->GradeRaceInfo->OpenInfo;
  const double now = serverTime();
  return season && season->StartTm <= now && now <= season->EndTm;
}

std::string mxGradeHandler::getGradeRaceTimeDesc() const {
  const auto& season = g_GameData->GradeRaceInfo->OpenInfo;
  if (!season) return {};
  const double now = serverTime();
  // Counts down to the start, then to the end, and shows a fixed text once the season is over.
  if (now < season->StartTm) return text(10160) + TimeMainBtn(season->StartTm - now);
  return now <= season->EndTm ? text(10159) + TimeMainBtn(season->EndTm - now) : text(10820);
}

bool mxGradeHandler::isTargetGetted(int gradeId) const {
  // Only the highest target taken is stored: with 4 there, grades up to 4 count as taken and 5
  // does not.
  return gradeId <= g_GameData->GradeRaceInfo->SelfInfo.TargetAward.GradeId;
}

// Everybody begins in the first grade: it has no target.
bool mxGradeHandler::hasGradeAwardNotify() const {
  const int grade = g_GameData->GradeRaceInfo->AchieveInfo.GradeId;
  return grade >= 2 && !isTargetGetted(grade);
}

bool mxGradeHandler::hasGradeNotify() const {
  const GradeSelfInfo& self = g_GameData->GradeRaceInfo->SelfInfo;
  return !mxFunHelper.isLockNoTip(EFuncType::CrossGradeRace) && isGradeRaceOpen() &&
         (hasGradeAwardNotify() || self.SelectMax > self.SelectNum);
}
