/*
 * Steps through the states of a reconnect, at most one state per call, timed by the clock.
 */
#include "gamelogic/messages/reconnect.h"

// Ready lasts until more than 2 has passed since Init, Retry until more than 10 since the try
// began. After the first try tries_ is 1 and it starts over at Init; after the second it ends in
// GaveUp and stays there.
Reconnect::State Reconnect::advance() {
  const double now = getGlobalTime();
  switch (state_) {
    case Init:
      freedAt_ = now;
      return state_ = Free;
    case Free:
      return state_ = Ready;
    case Ready:
      if (now - freedAt_ <= 2) return Ready;
      triedAt_ = now;
      ++tries_;
      return state_ = Connect;
    case Connect:
      return state_ = Retry;
    case Retry:
      if (now - triedAt_ <= 10) return Retry;
      return state_ = tries_ < 2 ? Init : GaveUp;
    default:
      return state_;
  }
}
