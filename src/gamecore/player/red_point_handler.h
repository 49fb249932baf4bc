// The small dots that say that something waits for the player: recomputed once a second, outside battles.
#pragma once
#include <bitset>

#include "gamebase/types.h"

ENUM(ERedPointType, Artifact = 1, Bag, Bar, Bloody, Chat, City, Force, Friend, HeadFrame, Hero, HeroFashion, HeroSoul,
     Legion, Mail, Miji, NoviceTask14, NoviceTask7, Operate, Rank, Season, Shop, Task, Tech, Vip, World);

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
