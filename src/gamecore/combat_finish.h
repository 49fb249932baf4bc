// The end of a battle: it is reported to the server until that answers, then the window opens that shows what it
// brought.
#pragma once
#include <vector>

#include "gamebase/events.h"

class mxCombatSystem;

class mxCombatFinish {
 public:
  explicit mxCombatFinish(mxCombatSystem& system);

  void reset() { stage_ = Stage::None; }  // a new battle begins
  void enter();
  void talkOver();
  bool isOver() const { return stage_ == Stage::Over; }  // the result is shown
  void update(float dt);

 private:
  void report();
  void onSilence();
  void sendServerResult();

  enum class Stage { None, Talking, Reporting, Over } stage_ = Stage::None;
  mxCombatSystem& system_;
  void (*resultWindow_)() = nullptr;  // of the answer that has come
  float accumTime_ = 0;               // since the end of the battle
  float untilReport_ = 0;             // the next one
  int reports_ = 0;
  bool hasRenewed_ = false;  // the connection
  std::vector<EventToken> tokens_;
};
