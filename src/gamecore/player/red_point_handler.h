// The small dots that say that something waits for the player: recomputed once a second, outside battles.
#pragma once
#include <bitset>

#include "gamebase/types.h"

class mxRedPointHandler {
 public:
  mxRedPointHandler();
  void update();   // every frame
  void refresh();  // all but those that their own window closes
  bool hasRedPoint(ERedPointType kind) const { return open_[static_cast<size_t>(kind)]; }
  void setStateValue(ERedPointType kind, bool open) { open_[static_cast<size_t>(kind)] = open; }

 private:
  std::bitset<ERedPointType::World + 1> open_;
};
