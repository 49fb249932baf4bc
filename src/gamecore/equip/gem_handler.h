// The player's gems outside equipment.
#pragma once
#include "gamecore/player/owned_goods.h"

class mxGemHandler : public CountedGoods {
 public:
  mxGemHandler() : CountedGoods(&GameData::GemList, Event_Update_Item) {}
  int composeIndex = 0;  // the material slot that a pending compose fills; 0: it makes the wanted gem itself

  bool hasEnoughGem(int id, double n) const { return has(id, n); }
  long long getResourceGemByType(int id) const { return count(id); }
  const ResourceStack* getGemById(int id) const { return find(id); }
};
