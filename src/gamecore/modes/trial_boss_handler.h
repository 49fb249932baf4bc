// The trial bosses.
#pragma once
#include <vector>

#include "gamebase/record.h"

struct TrialBossState {
  int BossId{}, Level{};  // the highest layer passed
  int CostTili{};
  double StartTm{}, EndTm{};
  FIELDS(BossId, Level, CostTili, StartTm, EndTm)
};
struct TrialBossInfo {
  std::vector<TrialBossState> BossList;
  FIELDS(BossList)
};

class mxTrialBossHandler {
 public:
  int getTrialBossLevel(int bossId) const;  // 1 for a boss never fought
  int getTrialBossCostTili(int bossId) const;
  bool isTrialBossOpen(int bossId) const;  // just now
  int getNextLayer(int bossId) const;      // to be fought; the top one again when all are won
  double getLeftTime(int bossId) const;    // until he goes, or comes; 0 once his period is over
  bool hasEndedPeriod() const;             // of any of them: the server knows the next
  bool hasChallengeNotify(int bossId) const;
  bool hasRedPoint() const;
};
