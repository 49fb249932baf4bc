// Live events: what runs now, one list for each kind.
#pragma once
#include <string>
#include <tuple>
#include <vector>

#include "gamebase/award.h"
#include "gamebase/part.h"

// Both times are compared with the server time, in the same unit.
struct OperateBaseInfo {
  std::string UUID;
  double StartTm{}, EndTm{};
  int Type{};  // EOpeartePlanType
  FIELDS(UUID, StartTm, EndTm, Type)
};
// What every event has. A kind with more to it derives its own record (FIELDS_OF).
struct OperateEvent {
  // The lookups and eachEvent() rely on this member alone, which is why a derived kind can go
  // through the same code.
  OperateBaseInfo BaseInfo;
  FIELDS(BaseInfo)
};

// BoughtCount is measured against LimitNum, so the two have to be kept for the same period.
struct RechargeGoods {
  int GoodsId{};
  double Price{};
  int LimitNum{}, BoughtCount{};  // a limit of 0: none
  std::vector<Award> AwardList;
  // A limit of 3 is sold out at 3 bought. Without the test for 0, goods without a limit would be
  // sold out from the start.
  bool isSoldOut() const { return LimitNum != 0 && BoughtCount >= LimitNum; }
  FIELDS(GoodsId, Price, LimitNum, BoughtCount, AwardList)
};
// FIELDS_OF names the base along with the new member, so BaseInfo stays part of the record.
struct RechargeGift : OperateEvent {
  std::vector<RechargeGoods> GoodsList;
  FIELDS_OF(OperateEvent, GoodsList)
};
// State 0 is also the default, so an empty record looks as if its award could be taken. Check that
// the Part holding it has arrived before trusting State.
struct RechargeGiftFreeAward {
  int State{};  // 0: can be taken
  std::vector<Award> AwardList;
  FIELDS(State, AwardList)
};

// isOperateDoubleDrop() compares FuncType with the feature it's asked about.
struct DoubleDrop : OperateEvent {
  int FuncType{};
  FIELDS_OF(OperateEvent, FuncType)
};

// Being in a list doesn't mean that an event runs: the times in BaseInfo still have to be checked.
// Lists of plain OperateEvent carry nothing beyond those common fields.
struct OperateInfo {
  std::vector<RechargeGift> RechargeGiftList;
  std::vector<DoubleDrop> DoubleDropList;
  std::vector<OperateEvent> RechargeDailyList, RechargeDailySingleList, RechargeDailySumList, RechargeSingleList,
      RechargeSumList, ConsumDailySumList, ConsumSumList, LoginSumList, DailyActiveList, LimitTimeHeroList,
      LimitVipHeroList, LimitTimeShopList, LimitTimeFashionList, LimitTimeCatcherList, FashionShopList, HolidayTaskList,
      PrayLanternList, ScratchCardList, BarDrawList, PropsExchangeList, ResourceExchangeList, JiZiList, CollectHeroList,
      CipherBoxList, BarrageCmdList, SuperCardList;
  // A single event rather than a list, so eachEvent() doesn't visit it.
  Part<OperateEvent> FusionInfo;
  Part<::RechargeGiftFreeAward> RechargeGiftFreeAward;

// Names the lists once for both FIELDS and eachEvent(), so the two can't drift apart. A new list
// must be declared above and added here, or neither will know it.
#define OPERATE_LISTS                                                                                     \
  RechargeGiftList, RechargeDailyList, RechargeDailySingleList, RechargeDailySumList, RechargeSingleList, \
      RechargeSumList, ConsumDailySumList, ConsumSumList, LoginSumList, DailyActiveList, DoubleDropList,  \
      LimitTimeHeroList, LimitVipHeroList, LimitTimeShopList, LimitTimeFashionList, LimitTimeCatcherList, \
      FashionShopList, HolidayTaskList, PrayLanternList, ScratchCardList, BarDrawList, PropsExchangeList, \
      ResourceExchangeList, JiZiList, CollectHeroList, CipherBoxList, BarrageCmdList, SuperCardList
  // The two Parts are named apart because eachEvent() can walk only lists.
  FIELDS(OPERATE_LISTS, FusionInfo, RechargeGiftFreeAward)

  // Calls visit(event) for the events of all lists.
  template <class Visit>
  void eachEvent(Visit visit) const {
    // Generic because the lists differ in element type. Each event is bound as a reference to its
    // base, so nothing is copied, and visit sees BaseInfo but not the members a derived kind adds.
    const auto walk = [&](const auto& list) {
      for (const OperateEvent& event : list) visit(event);
    };
    // std::tie makes a tuple of references, and the fold walks the lists from left to right in the
    // order of the macro. Empty lists simply add no calls.
    std::apply([&](const auto&... lists) { (walk(lists), ...); }, std::tie(OPERATE_LISTS));
  }
#undef OPERATE_LISTS
};

// Holds no event itself: answers are worked out from g_GameData and the server time at each call,
// so they can change from one call to the next.
class mxOperateHandler {
 public:
  // From StartTm to EndTm, both included; both 0: never.
  bool isShowTime(double startTm, double endTm) const;
  // Null both for an unknown id and for an event outside its time; the caller can't tell which.
  const RechargeGift* getRechargeGiftByActId(const std::string& uuid) const;
  double getDirectGiftLeftTime(const std::string& uuid) const;  // -1 when it doesn't run
  const OperateEvent* getFashionGiftByActId(const std::string& uuid) const;
  const OperateEvent* getFashionShopByActId(const std::string& uuid) const;
  // Takes the same number that DoubleDrop::FuncType holds.
  bool isOperateDoubleDrop(int funcType) const;

  // Always false, whatever gifts are running.
  bool hasOperateGift() const { return false; }
};
