// The grade race.
#pragma once
#include "gamebase/part.h"

struct GradeOpenInfo {
  double StartTm{}, EndTm{};
  int RaceYm{}, Season{};
  FIELDS(StartTm, EndTm, RaceYm, Season)
};
// One shape serves the target, season and history awards in GradeSelfInfo.
struct GradeAwardState {
  int GradeId{}, State{};
  FIELDS(GradeId, State)
};
struct GradeSelfInfo {
  GradeAwardState TargetAward, SeasonAward, HistoryAward;
  int SelectMax{}, SelectNum{}, SelectCost{};
  FIELDS(TargetAward, SeasonAward, HistoryAward, SelectMax, SelectNum, SelectCost)
};
// The two Parts can be tested for having arrived before they are read; the Json members are kept
// unparsed.
struct GradeRaceInfo {
  Part<GradeOpenInfo> OpenInfo;
  Part<GradeSelfInfo> SelfInfo;
  Json FightInfo, AchieveInfo;
  FIELDS(OpenInfo, SelfInfo, FightInfo, AchieveInfo)
};

// Not a FeatureHandler, so it has no update() or onAfterEnterGame() to call.
class mxGradeHandler {
 public:
  // A fixed answer: nothing in GradeRaceInfo changes it.
  bool hasGradeNotify() const { return false; }
};
