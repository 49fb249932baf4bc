#include "gamelogic/messages/waiting_circle.h"

#include "engine/clock.h"
#include "gamebase/text.h"
#include "gamebase/types.h"
#include "gamelogic/messages/effects.h"

void mxNetTipConnecting::show() {
  lastTime_ = getGlobalTime();
  isResponsed_ = false;
  if (!blocker_) blocker_.emplace();
}

void mxNetTipConnecting::hide() {
  blocker_.reset();
  if (!isResponsed_) g_Effects->toast(text(timeoutText_));
}

void mxNetTipConnecting::update() {
  if (isShow() && getGlobalTime() - lastTime_ > NET_TIMEOUT) hide();
}
