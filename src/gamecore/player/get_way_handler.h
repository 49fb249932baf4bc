// Where the player can get something now: what he has opened first, and of levels the one that serves him best.
#pragma once
#include "gamebase/item_ways.h"

class mxGetWayHandler {
 public:
  // Sources of that resource type other than levels.
  std::vector<WayEntry> getWaysNoForce(int resourceType, int itemId) const;
  bool isOpen(EItemGetWayType way) const;

  int getWaysMaxForce(int resourceType, int itemId) const;                      // a campaign level, or 0
  int getWaysForceElite(int resourceType, int itemId) const;                    // an elite stage, or 0
  std::vector<WayEntry> getWaysTrialBosss(int resourceType, int itemId) const;  // a layer of each boss that drops it
};
