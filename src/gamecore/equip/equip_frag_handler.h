// Fragments of equipment, counted by the template they make.
#pragma once
#include "gamecore/player/owned_goods.h"

class mxEquipFragHandler : public CountedGoods {
 public:
  mxEquipFragHandler() : CountedGoods(&GameData::EquipFragList, Event_Update_Equip) {}
  bool hasEnoughEquipFrag(int equipTid, double n) const { return has(equipTid, n); }
  long long getResourceEquipFragByType(int equipTid) const { return count(equipTid); }
  const ResourceStack* getEquipFragData(int equipTid) const { return find(equipTid); }

  bool equipFragCanCompose(int equipTid, long long frags) const;
  bool hasRedPoint() const;  // a good piece that the player lacks can be made
};
