// Money, props, items and boxes: what the player holds of them.
#pragma once
#include "gamecore/player/owned_goods.h"

class mxMoneyHandler : public CountedGoods {
 public:
  mxMoneyHandler() : CountedGoods(&GameData::MoneyList, Event_Update_Money) {}
  bool hasEnoughMoney(int type, double n) const { return has(type, n); }
  long long getResourceMoneyByType(int type) const { return count(type); }
  // For windows that show a balance before the server confirms it: no event.
  void moneyUpdate(std::vector<ResourceStack> stacks) {
    applyChange(g_GameData.edit().MoneyList, {std::move(stacks), {}});
  }
};

class mxPropsHandler : public CountedGoods {
 public:
  mxPropsHandler() : CountedGoods(&GameData::PropsList, Event_Update_Item) {}
  bool hasEnoughProps(int id, double n) const { return has(id, n); }
  long long getResourcePropsByType(int id) const { return count(id); }
  const ResourceStack* getPropsById(int id) const { return find(id); }
};

class mxItemHandler : public CountedGoods {
 public:
  mxItemHandler() : CountedGoods(&GameData::ItemList, Event_Update_Item) {}
  bool hasEnoughItem(int id, double n) const { return has(id, n); }
  long long getResourceItemByType(int id) const { return count(id); }
  const ResourceStack* getItemTemplateId(int id) const { return find(id); }
};

class mxBoxHandler : public CountedGoods {
 public:
  mxBoxHandler() : CountedGoods(&GameData::BoxList, Event_Update_Item) {}
  bool hasEnoughBox(int id, double n) const { return has(id, n); }
  long long getResourceBoxByType(int id) const { return count(id); }
  const ResourceStack* getBoxById(int id) const { return find(id); }
};
