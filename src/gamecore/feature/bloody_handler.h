// The fight to the end.
#pragma once
#include <array>
#include <vector>

#include "gamebase/record.h"
#include "gamecore/feature/feature_handler.h"

// All numbers start at zero and PassAward starts empty, so a fresh record shows no level passed
// and no award taken. Every member is named in FIELDS, and a new one has to be added there too.
struct BloodyBaseInfo {
  double StartTm{}, EndTm{}, SettleTm{};
  int AttackLevelId{}, PassLevelId{}, AttackNum{}, AttackMax{}, AttackRecover{};
  int Food{}, InitFood{}, ResetFood{}, Shiel{}, WinCount{}, WinBest{};
  std::vector<int> PassAward;  // levels whose award was taken
  FIELDS(StartTm, EndTm, SettleTm, AttackLevelId, PassLevelId, AttackNum, AttackMax, AttackRecover, Food, InitFood,
         ResetFood, Shiel, WinCount, WinBest, PassAward)
};

// Adds nothing to FeatureHandler, so hasRedPoint() answers false here whatever BloodyBaseInfo
// holds.
class mxBloodyHandler : public FeatureHandler {};
