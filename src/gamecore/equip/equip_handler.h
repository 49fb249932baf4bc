// The player's equipment.
#pragma once
#include "gamecore/player/owned_goods.h"

// A piece, and the hero who wears it; 0 while it lies in the bag. No piece: it is nowhere.
struct FoundEquip {
  const EquipInfo* equip{};
  int heroTid{};
};

class mxEquipHandler : public OwnedGoods<EquipInfo> {
 public:
  mxEquipHandler() : OwnedGoods(&GameData::EquipList, Event_Update_Equip) {}

  FoundEquip getEquipById(const std::string& equipId) const;
  int isEquipOnHero(const EquipInfo* equip) const;  // the wearer, or 0
  bool btempIdEquipHave(int equipTid) const;        // in the bag
};
