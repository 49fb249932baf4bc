// The player's gems outside equipment.
#pragma once
#include "gamecore/player/owned_goods.h"

struct GemRow;
// Attack gems serve the heroes who attack that way. Without a piece any gem does.
bool servesEquip(const GemRow& gem, const EquipInfo* equip);

class mxGemHandler : public CountedGoods {
 public:
  mxGemHandler() : CountedGoods(&GameData::GemList, Event_Update_Item) {}

  bool hasEnoughGem(int id, double n) const { return has(id, n); }
  long long getResourceGemByType(int id) const { return count(id); }
  const ResourceStack* getGemById(int id) const { return find(id); }

  // What fits a hole of that shape in that equipment, the highest level first. No equipment: anything of the shape.
  std::vector<const ResourceStack*> getGemsAtType(int shape, const EquipInfo* equip) const;
  // Copies of the stacks that serve as the same material as this gem.
  std::vector<ResourceStack> getGemsAtId(int gemId) const;
  // Can so many gems of a level be had, from gems of lower levels too?
  bool previewRed(int level, int shape, int count = 1) const;
};
