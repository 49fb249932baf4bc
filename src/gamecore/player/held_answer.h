// The answer of a draw that a window plays before the player gets what it brings. It is applied exactly once: when the
// window says so, or at the latest when the next one comes.
#pragma once
#include <functional>

#include "engine/json.h"

class HeldAnswer {
 public:
  // `rest` is what the answer does beside its change record.
  void hold(Json record, std::function<void()> rest = {});
  bool isHeld() const { return isHeld_; }
  const Json& record() const { return record_; }  // of the last one, also once it is applied
  void settle(bool showAward = true);

 private:
  Json record_;
  std::function<void()> rest_;
  bool isHeld_ = false;
};
