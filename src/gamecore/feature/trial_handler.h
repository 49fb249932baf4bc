// The trials.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamecore/feature/feature_handler.h"

// Each trial has its own times and counts, so one can be over while another still runs.
struct TrialState {
  int TrialType{}, Level{};
  double StartTm{}, EndTm{};
  int DailyCount{}, CombatCount{}, BuyCombat{};
  std::vector<Award> AwardList;
  FIELDS(TrialType, Level, StartTm, EndTm, DailyCount, CombatCount, BuyCombat, AwardList)
};
struct TrialInfo {
  std::vector<TrialState> TrialList;
  FIELDS(TrialList)
};

class mxTrialHandler : public FeatureHandler {
 public:
  // Lives in the handler and not in TrialInfo, so new trial data doesn't reset it.
  int lastType = 0;  // of the last fight
};
