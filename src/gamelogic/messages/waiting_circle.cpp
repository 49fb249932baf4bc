/*
 * Blocks touches from show() until hide(), and lets update() add the panel once the wait has
 * passed a second. Whoever has the answer calls setResponsed(true) before hide(), or else the
 * timeout text is toasted.
 */
#include "gamelogic/messages/waiting_circle.h"

#include "engine/clock.h"
#include "gamebase/layout.h"
#include "gamebase/text.h"
#include "gamebase/types.h"
#include "gamelogic/messages/effects.h"

mxNetTipConnecting::~mxNetTipConnecting() { hidePanel(); }

void mxNetTipConnecting::show() {
  hidePanel();
  lastTime_ = getGlobalTime();
  isResponsed_ = false;
  // A second show() restarts the clock under the same blocker.
  if (!blocker_) blocker_.emplace();
}

void mxNetTipConnecting::hide() {
  hidePanel();
  if (isShow()) stage().announce(Arrival::Answer);
  blocker_.reset();
  if (!isResponsed_) g_Effects->toast(text(timeoutText_));
}

void mxNetTipConnecting::update() {
  if (!isShow()) return;
  const double waited = getGlobalTime() - lastTime_;
  if (waited > 1 && !panel_) {
    panel_ = LayoutReaderLoad("nettip");
    panel_->at<Label>("lblTip").setText(text(11615));
    stage().overlay().addChild(panel_);
  }
  if (waited > NET_TIMEOUT) hide();
}

void mxNetTipConnecting::hidePanel() {
  if (panel_) panel_->remove();
  panel_ = nullptr;
}
