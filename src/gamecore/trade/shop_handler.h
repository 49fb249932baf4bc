// The four shops, as far as the server has told of them.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamebase/part.h"

struct ShopTargetRow;

struct ShopSlot {
  int Index{};
  Award Goods;
  int MoneyType{}, Price{};
  int Limit{}, Count{}, RefreshType{};  // a limit of 0: none
  bool isSoldOut() const { return Limit != 0 && Count >= Limit; }
  FIELDS(Index, Goods, MoneyType, Price, Limit, Count, RefreshType)
};
struct ShopDetail {
  int ShopType{};
  std::vector<ShopSlot> SlotList{};
  std::vector<int> TargetRecord{};  // targets whose award was taken
  double TargetCount{};             // what has been spent here
  FIELDS(ShopType, SlotList, TargetRecord, TargetCount)
};

inline int shopFunc(int shopType) { return EFuncType::Shop1 + shopType - EShopType::Shop1; }

class mxShopHandler {
 public:
  void updateShopList(const Part<ShopDetail>& shop);    // adds or replaces it
  void updateShopDetail(const Part<ShopDetail>& shop);  // only replaces

  const ShopDetail* getShopData(int shopType) const;
  std::vector<ShopSlot> getShopListByType(int shopType) const;  // in the order in which they are shown
  bool isGainByTypeAndTarget(int shopType, int target) const;
  // The first target whose award is not taken, else the last; nothing for a shop without any.
  const ShopTargetRow* getTargetRecord(int shopType) const;

  bool hasShopNotifyByType(int shopType) const;
  bool hasRedPoint() const;
};
