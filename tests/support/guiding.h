// A tutorial that leads the player, as far as windows ask for one.
#pragma once
#include "gamebase/guide.h"

class Guiding final : public mxGuide {
 public:
  explicit Guiding(int stage = 0) : stage_(stage) { g_Guide = this; }
  ~Guiding() override { g_Guide = &g_NoGuide; }
  bool isGuiding() const override { return true; }
  int guidedStage() const override { return stage_; }

 private:
  const int stage_;
};
