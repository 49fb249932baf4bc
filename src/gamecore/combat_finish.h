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
  void update(float dt);

 private:
  void sendServerResult();

  enum class Stage { None, Talking, Reporting, Over } stage_ = Stage::None;
  mxCombatSystem& system_;
  void (*resultWindow_)() = nullptr;  // of the answer that has come
  float accumTime_ = 0;               // since the report, and since it was last sent
  float sendResultAccumTime_ = 0;
  int sendResultCount_ = 0;  // again
  std::vector<EventToken> tokens_;
};
