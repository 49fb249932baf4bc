// How a lost connection is rebuilt: drop it, wait, try, wait for it to open; after two tries the player decides.
#pragma once
#include "engine/clock.h"

class Reconnect {
 public:
  enum State { Init, Free, Ready, Connect, Retry, GaveUp };
  explicit Reconnect(bool showCircle = false) : showCircle(showCircle) {}

  bool showCircle;  // the player sees it when the next try begins
  // One step. What the state reached asks for is done by the caller.
  State advance();
  int tries() const { return tries_; }

 private:
  State state_ = Init;
  double freedAt_ = getGlobalTime(), triedAt_ = getGlobalTime();
  int tries_ = 0;
};
