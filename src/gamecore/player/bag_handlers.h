// Money, props, items and boxes: what the player holds of them, and what can be done with it.
#pragma once
#include "gamebase/award.h"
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
  int getExchangesToday(int type) const;  // of diamonds for this money
};

class mxPropsHandler : public CountedGoods {
 public:
  mxPropsHandler() : CountedGoods(&GameData::PropsList, Event_Update_Item) {}
  bool hasEnoughProps(int id, double n) const { return has(id, n); }
  long long getResourcePropsByType(int id) const { return count(id); }
  const ResourceStack* getPropsById(int id) const { return find(id); }
  bool bhaveExpireTmProps() const;  // something has expired
};

class mxItemHandler : public CountedGoods {
 public:
  mxItemHandler() : CountedGoods(&GameData::ItemList, Event_Update_Item) {}
  std::vector<Award> fastSellItemList;  // chosen for a sale of many

  bool hasEnoughItem(int id, double n) const { return has(id, n); }
  long long getResourceItemByType(int id) const { return count(id); }
  const ResourceStack* getItemTemplateId(int id) const { return find(id); }
  long long getItemCount(int itemType) const;  // of all items of that kind

  bool hasBox() const;  // one that can be opened or composed
  // Props that unlock a head frame or a style: does the player hold any, and any whose look he lacks?
  bool hasHeadFrameNotify() const;
  bool hasHeadFrameFirstNotify() const;
  bool hasStyleNotify() const;
  bool hasStyleFirstNotify() const;
  // Is this props held, and of that kind?
  bool hasHeadFrame(int propsId) const;
  bool hasStyle(int propsId) const;
  // The one that unlocks this frame or style?
  bool hasHeadFrameItem(int frameId) const;
  bool hasStyleItem(int styleId) const;
  bool hasRedPoint() const { return hasBox() || hasHeadFrameNotify(); }
};

class mxBoxHandler : public CountedGoods {
 public:
  mxBoxHandler() : CountedGoods(&GameData::BoxList, Event_Update_Item) {}
  bool boxAwardSSR = false;  // the last chosen award held a hero of the highest rarity
  bool hasEnoughBox(int id, double n) const { return has(id, n); }
  long long getResourceBoxByType(int id) const { return count(id); }
  const ResourceStack* getBoxById(int id) const { return find(id); }
};
