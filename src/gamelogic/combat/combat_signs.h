// What is held up over the whole field for a moment: the start, a boss; and the red of near defeat.
#pragma once
#include "gamelogic/combat/console_kit.h"

class CombatSigns {
 public:
  explicit CombatSigns(Node& wnd);
  CombatSigns(const CombatSigns&) = delete;

  void clear();  // what was to follow a sign is dropped with it
  void update(const Battle& battle);

  void showReadyStartEffect(std::function<void()> then);
  // Announces the boss of a campaign stage, if this is his wave.
  void checkForceBossShow(Battle& battle);

 private:
  void updateWarning(const Battle& battle);

  Node &readyStart_, &bossWarning_, &warning_;
  mxCombatSystem::Hold bossHold_;
  bool lastWarningVisible_ = false;
};
