// The shops.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamecore/feature/feature_handler.h"

struct ShopSlot {
  int Index{};
  Award Goods;
  int MoneyType{}, Price{};
  int Limit{}, Count{}, RefreshType{};  // a limit of 0: none
  FIELDS(Index, Goods, MoneyType, Price, Limit, Count, RefreshType)
};
struct ShopDetail {
  int ShopType{};
  std::vector<ShopSlot> SlotList;
  std::vector<int> TargetRecord;  // targets whose award was taken
  double TargetCount{};
  FIELDS(ShopType, SlotList, TargetRecord, TargetCount)
};

class mxShopHandler : public FeatureHandler {};
