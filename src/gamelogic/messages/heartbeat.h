// Whether the server still answers: asked once a minute, and twice more before the connection is given up.
#pragma once
#include "engine/clock.h"

class Heartbeat {
 public:
  enum Step { Wait, Heart, Retry, Reconnect };
  void reset() { *this = {}; }  // the connection has opened or closed, or an answer has come
  void sent() {
    lastTime_ = getGlobalTime();
    ++unanswered_;
  }
  Step next() const {
    const double passed = getGlobalTime() - lastTime_;
    if (passed > 60) return Heart;
    if (unanswered_ > 0 && unanswered_ < 3 && passed > 6) return Retry;
    return unanswered_ >= 3 ? Reconnect : Wait;
  }

 private:
  double lastTime_ = getGlobalTime();
  int unanswered_ = 0;
};
