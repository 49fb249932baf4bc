/*
 * Decides which live events run now and whether one of them has something for the player to take
 * or do. Lookups go through showingEvents and findEvent, which keep only what isShowing accepts by
 * the server's clock. The hasGift overloads then weigh an event's states and limits against the
 * player's money, props and reminder settings. They don't check the running time themselves, so
 * the caller has to pick events that are showing, as hasLimitTimeHeroGift does.
 */
#include "gamecore/events/operate_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamecore/events/event_hub.h"
#include "gamecore/events/event_offer.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"

// Dereferences the part without a test, so the events must have arrived before anything here walks
// a list; hasOperateGift tests for that first.
const OperateInfo& operateInfo() { return *g_GameData->OperateInfo; }
bool isShowing(const OperateEvent& event) {
  return g_Self->kOperateHandler->isShowTime(event.BaseInfo.StartTm, event.BaseInfo.EndTm);
}
bool isShowing(const LimitTimeHero& event) {
  // The base reference picks the general overload. Passing event itself would call this same
  // function again without end.
  const OperateEvent& anyEvent = event;
  return isShowing(anyEvent) && mxHeroTable.getRecord(event.BaseData.HeroTid);
}

bool mxOperateHandler::isShowTime(double startTm, double endTm) const {
  const double now = serverTime();
  // A lone StartTm of 0 means open since ever, but a lone EndTm of 0 has always passed already, so
  // such an event never shows.
  return (startTm != 0 || endTm != 0) && startTm <= now && now <= endTm;
}

const RechargeGift* mxOperateHandler::getRechargeGiftByActId(const std::string& uuid) const {
  // The pointer leads into the list that the next answer replaces, so use it at once and look it
  // up again later.
  return findEvent(&OperateInfo::RechargeGiftList, uuid);
}
double mxOperateHandler::getDirectGiftLeftTime(const std::string& uuid) const {
  const RechargeGift* const event = getRechargeGiftByActId(uuid);
  // An event that is unknown, over or not yet begun isn't found, and all three give -1.
  return event ? timeUntil(event->BaseInfo.EndTm) : -1;
}
const OperateEvent* mxOperateHandler::getFashionGiftByActId(const std::string& uuid) const {
  return findEvent(&OperateInfo::LimitTimeFashionList, uuid);
}
const OperateEvent* mxOperateHandler::getFashionShopByActId(const std::string& uuid) const {
  return findEvent(&OperateInfo::FashionShopList, uuid);
}

bool mxOperateHandler::isOperateDoubleDrop(int funcType) const {
  return contains(showingEvents(&OperateInfo::DoubleDropList), funcType, &DoubleDrop::FuncType);
}
int mxOperateHandler::getTimeHeroCount() const { return int(showingEvents(&OperateInfo::LimitTimeHeroList).size()); }

// ---- Red points ----
namespace {
template <class Target>
bool anyTargetWaits(const std::vector<Target>& targets) {
  // YES marks an award that can be taken now; one such target is enough.
  return contains(targets, int(ECommonState::YES), &Target::State);
}
}  // namespace

bool hasGift(const TargetEvent& event) { return anyTargetWaits(event.TargetList); }
bool hasGift(const LimitVipHero& event) { return anyTargetWaits(event.TargetList); }
bool hasGift(const CipherBox& event) { return event.Count < event.LimitNum; }
// The record isn't looked at: one coin in the purse is enough for any catcher event.
bool hasGift(const LimitTimeCatcher&) { return g_Self->kMoneyHandler->hasEnoughMoney(EMoneyType::CatcherCoin, 1); }
bool hasGift(const DailyActive& event) {
  // The state alone isn't enough: today's activity must have reached 100 points as well.
  return event.State == ECommonState::YES && g_GameData->DailyTaskInfo->TaskTarget.Active >= 100;
}
bool hasGift(const ScratchCard& event) {
  return g_Self->kPropsHandler->hasEnoughProps(event.PropsId, 1) || anyTargetWaits(event.TargetList);
}

// The hub tells of an exchange only when the player has props to spare after it.
bool hasGift(const PropsExchange& event) {
  const auto isReminded = [&](const PropsExchangeEntry& entry) {
    // Diamonds may be spent to the last, props may not: at a price of 5 props and 10 diamonds, a
    // player with 5 and 10 gets no reminder, one with 6 and 10 does.
    return !OfferLimit{entry.LimitNum, entry.Count}.isUsedUp() &&
           g_Self->kMoneyHandler->count(EMoneyType::Diamond) >= entry.Diamond &&
           g_Self->kPropsHandler->count(event.PropsId) > entry.PropsNum &&
           g_Self->kSetHandler->PropsExchange.isOn(event.BaseInfo.UUID, entry.Index);
  };
  return std::ranges::any_of(event.ExchangeList, isReminded) || anyTargetWaits(event.TargetList);
}

bool hasGift(const JiZi& event) {
  // The reminder switch is kept by event UUID and offer index, so turning off one offer leaves the
  // others on.
  return std::ranges::any_of(offersOf(event), [&](const EventOffer& offer) {
    return offer.affordable() > 0 && g_Self->kSetHandler->JiZi.isOn(event.BaseInfo.UUID, offer.index);
  });
}

// The first offer that he still cares for decides.
bool hasGift(const ResourceExchange& event) {
  // Returning inside the loop ends the search: if the first such offer can't be paid, the answer
  // is false even when the second could be. Offers used up or switched off are skipped.
  for (const EventOffer& offer : offersOf(event))
    if (!offer.limit.isUsedUp() && g_Self->kSetHandler->ResourceExchange.isOn(event.BaseInfo.UUID, offer.index))
      return offer.affordable() > 0;
  return false;
}

bool hasGift(const PrayLantern& event) {
  // A coin counts only while the ultimate award is still at NO. Once it has moved past YES,
  // leftover coins raise no mark, but a free draw or a waiting target still does.
  return event.DailyFree == 0 || event.Ultimate.State == ECommonState::YES || anyTargetWaits(event.TargetList) ||
         (event.Ultimate.State == ECommonState::NO &&
          g_Self->kMoneyHandler->hasEnoughMoney(EMoneyType::PrayLanternCoin, 1));
}

bool hasGift(const FusionInfo& event) {
  return anyTargetWaits(event.FusionBase.TargetList) || g_Self->kSetHandler->Fusion.isDue();
}

bool hasScoreExchangeGiftByIndex(const HolidayTask& event, int index) {
  const auto entry = findIn(event.ExchangeList, index, &HolidayExchange::Index);
  // The order matters: entry may be null and must be tested before it is dereferenced.
  return event.isExchangeOpen() && entry && event.affordable(*entry) > 0 &&
         g_Self->kSetHandler->HolidayTaskScore.isOn(index);
}
bool hasScoreExchangeGift(const HolidayTask& event) {
  return std::ranges::any_of(event.ExchangeList, [&](const HolidayExchange& entry) {
    return hasScoreExchangeGiftByIndex(event, entry.Index);
  });
}
bool hasGift(const HolidayTask& event) {
  return event.hasTaskGift(serverTime()) || event.hasLevelGift() || hasScoreExchangeGift(event);
}

// Strictly less: at the very moment of NextFreeTm the draw isn't free yet. A time of 0 counts as
// free.
bool hasTimeHeroBarGift(const LimitTimeHero& event) { return event.BaseData.NextFreeTm < serverTime(); }
bool hasTimeHeroScoreGift(const LimitTimeHero& event) {
  // Each step is held against the whole LeftScore by itself: with 100 left, steps of 60 and 80
  // both qualify, though not both can be paid.
  return std::ranges::any_of(event.ScoreList, [&](const TimeHeroScore& step) {
    return !OfferLimit{step.LimitNum, step.Count}.isUsedUp() && step.Score <= event.BaseData.LeftScore;
  });
}
bool hasGift(const LimitTimeHero& event) { return hasTimeHeroBarGift(event) || hasTimeHeroScoreGift(event); }

bool mxOperateHandler::hasLimitTimeHeroGift() const {
  return std::ranges::any_of(showingEvents(&OperateInfo::LimitTimeHeroList),
                             [](const LimitTimeHero* event) { return hasGift(*event); });
}

bool mxOperateHandler::hasOperateGift() const {
  // The test for the part has to stay in front, so that the tabs are asked only once there are
  // events.
  return g_GameData->OperateInfo && std::ranges::any_of(hubTabs(), &HubTab::hasGift);
}
