// While a request waits for its answer the player must not act twice: nothing can be touched, and a wait of more than a
// second shows. Without an answer it ends by itself and says so.
#pragma once
#include <optional>

#include "engine/stage.h"

class mxNetTipConnecting {
 public:
  explicit mxNetTipConnecting(int timeoutText) : timeoutText_(timeoutText) {}

  ~mxNetTipConnecting();
  void show();
  void hide();  // tells the player when nothing has come since it was shown
  void setResponsed(bool responsed) { isResponsed_ = responsed; }
  void update();
  bool isShow() const { return blocker_.has_value(); }

 private:
  void hidePanel();

  const int timeoutText_;
  std::optional<TouchBlocker> blocker_;
  Ref<Node> panel_;  // once the wait is long enough to be seen
  double lastTime_ = 0;
  bool isResponsed_ = true;
};
