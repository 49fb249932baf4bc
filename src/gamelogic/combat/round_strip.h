// The head of the battle window: round, time left and wave, and in battles between players who they are.
#pragma once
#include "engine/label.h"
#include "gamecore/combat/battle.h"

class RoundStrip {
 public:
  explicit RoundStrip(Node& wnd) : wnd_(wnd) {}
  void newRound(const Battle& battle);
  void updateCountdown(const Battle& battle);

 private:
  void refreshRecord(const Battle& battle);

  Node& wnd_;
  Label& lbCountdown_ = wnd_.at<Label>("lbCountdown");
};
