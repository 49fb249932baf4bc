// Live events: what runs now, one list for each kind, and whether something waits there for the player.
//
//   const JiZi* event = findEvent(&OperateInfo::JiZiList, uuid);    // nothing once it is over
//
// Every answer replaces a whole list: keep an event's UUID, never its record.
#pragma once
#include <tuple>

#include "gamebase/part.h"
#include "gamecore/events/operate_events.h"
#include "gamecore/player/held_answer.h"

struct OperateInfo {
  std::vector<TargetEvent> RechargeDailyList, RechargeDailySingleList, RechargeDailySumList, RechargeSingleList,
      RechargeSumList, ConsumDailySumList, ConsumSumList, LoginSumList, BarDrawList, CollectHeroList;
  std::vector<RechargeGift> RechargeGiftList;
  std::vector<DailyActive> DailyActiveList;
  std::vector<DoubleDrop> DoubleDropList;
  std::vector<LimitTimeHero> LimitTimeHeroList;
  std::vector<LimitVipHero> LimitVipHeroList;
  std::vector<LimitTimeShop> LimitTimeShopList;
  std::vector<LimitTimeCatcher> LimitTimeCatcherList;
  std::vector<HolidayTask> HolidayTaskList;
  std::vector<PrayLantern> PrayLanternList;
  std::vector<ScratchCard> ScratchCardList;
  std::vector<PropsExchange> PropsExchangeList;
  std::vector<ResourceExchange> ResourceExchangeList;
  std::vector<JiZi> JiZiList;
  std::vector<CipherBox> CipherBoxList;
  std::vector<BarrageCmd> BarrageCmdList;
  std::vector<OperateEvent> LimitTimeFashionList, FashionShopList, SuperCardList;
  Part<::FusionInfo> FusionInfo;
  Part<::RechargeGiftFreeAward> RechargeGiftFreeAward;

#define OPERATE_LISTS                                                                                     \
  RechargeGiftList, RechargeDailyList, RechargeDailySingleList, RechargeDailySumList, RechargeSingleList, \
      RechargeSumList, ConsumDailySumList, ConsumSumList, LoginSumList, DailyActiveList, DoubleDropList,  \
      LimitTimeHeroList, LimitVipHeroList, LimitTimeShopList, LimitTimeFashionList, LimitTimeCatcherList, \
      FashionShopList, HolidayTaskList, PrayLanternList, ScratchCardList, BarDrawList, PropsExchangeList, \
      ResourceExchangeList, JiZiList, CollectHeroList, CipherBoxList, BarrageCmdList, SuperCardList
  FIELDS(OPERATE_LISTS, FusionInfo, RechargeGiftFreeAward)

  // Calls visit(event) for the events of all lists.
  template <class Visit>
  void eachEvent(Visit visit) const {
    const auto walk = [&](const auto& list) {
      for (const OperateEvent& event : list) visit(event);
    };
    std::apply([&](const auto&... lists) { (walk(lists), ...); }, std::tie(OPERATE_LISTS));
  }
#undef OPERATE_LISTS
};

template <class Event>
using EventList = std::vector<Event> OperateInfo::*;

const OperateInfo& operateInfo();  // the player's
bool isShowing(const OperateEvent& event);
bool isShowing(const LimitTimeHero& event);  // never with a hero whom the client's tables lack

template <class Event>
std::vector<const Event*> showingEvents(EventList<Event> list) {
  std::vector<const Event*> showing;
  for (const Event& event : operateInfo().*list)
    if (isShowing(event)) showing.push_back(&event);
  return showing;
}
template <class Event>
const Event* findEvent(EventList<Event> list, const std::string& uuid) {
  for (const Event& event : operateInfo().*list)
    if (event.BaseInfo.UUID == uuid && isShowing(event)) return &event;
  return nullptr;
}

// ---- Something can be taken or done there now ----
bool hasGift(const TargetEvent& event);
bool hasGift(const DailyActive& event);
bool hasGift(const LimitVipHero& event);
bool hasGift(const PropsExchange& event);
bool hasGift(const JiZi& event);
bool hasGift(const ResourceExchange& event);
bool hasGift(const ScratchCard& event);
bool hasGift(const CipherBox& event);
bool hasGift(const LimitTimeCatcher& event);
bool hasGift(const PrayLantern& event);
bool hasGift(const FusionInfo& event);
bool hasGift(const HolidayTask& event);
bool hasScoreExchangeGift(const HolidayTask& event);
bool hasScoreExchangeGiftByIndex(const HolidayTask& event, int index);
bool hasGift(const LimitTimeHero& event);
bool hasTimeHeroBarGift(const LimitTimeHero& event);  // a free draw
bool hasTimeHeroScoreGift(const LimitTimeHero& event);

class mxOperateHandler {
 public:
  // Draws whose windows play them before the player gets what they bring.
  HeldAnswer vipHeroAckData, wawajiDataChange, prayLanternData;
  int vipHeroCount = 0;  // draws in the answer that is held
  // The board of the merge puzzle: {column, row, experience, level, colour} of each cell. Empty between games.
  std::vector<std::vector<int>> fusionData;

  // From StartTm to EndTm, both included; both 0: never.
  bool isShowTime(double startTm, double endTm) const;
  const RechargeGift* getRechargeGiftByActId(const std::string& uuid) const;
  double getDirectGiftLeftTime(const std::string& uuid) const;  // -1 when it doesn't run
  const OperateEvent* getFashionGiftByActId(const std::string& uuid) const;
  const OperateEvent* getFashionShopByActId(const std::string& uuid) const;
  bool isOperateDoubleDrop(int funcType) const;
  int getTimeHeroCount() const;

  bool hasLimitTimeHeroGift() const;  // in any of them
  bool hasOperateGift() const;        // anywhere in the hub
};
