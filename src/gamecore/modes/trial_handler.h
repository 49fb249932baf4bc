// The trials.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamecore/modes/mode_attempts.h"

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

class mxTrialHandler {
 public:
  const TrialState& getTrial(int type) const;  // at level 1 and never open, when the server has not told of it
  bool isTrialOpen(int type) const;
  std::string getLeftTime(int type) const;  // when it opens; empty unless that lies ahead
  bool hasEnded(int type) const;            // its period is over: the server knows the next
  Attempts getAttempts(int type) const;
  bool hasChallengeNotify(int type) const { return isTrialOpen(type) && getAttempts(type).left() > 0; }
  bool hasRedPoint() const;
};

// 0 for what is no trial.
inline int getFuncTypeByTrialType(int type) {
  const bool isTrial = type >= ETrialType::RoundKill && type <= ETrialType::GoldFarming;
  return isTrial ? EFuncType::TrialRoundKill + type - ETrialType::RoundKill : 0;
}
