/*
 * Builds the tabs of the event hub from the running events and the state of the player's handlers.
 * hubTabs() asks for one kind after another, and HubTabList appends the tabs that apply, so the
 * order of its calls is the order of the tabs. Events bring their own id, end and holiday mark,
 * while activities without an event are added by mode() with what the caller passes. Nothing is
 * kept between calls: the list is made anew each time, and isSameEvent() serves to find a tab
 * again in a later one.
 */
#include "gamecore/events/event_hub.h"

#include "gamebase/count_text.h"
#include "gamecore/contests/bloody_handler.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/events/operate_tables.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/games/endless_mine_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/bar_tables.h"
#include "gamecore/trade/vip_handler.h"

std::string HubTab::title() const { return mxOperateClientTable.getName(kind) + getOperateTitleRoman(siblings, place); }

EOperateType kindOfBarDraw(const TargetEvent& event) {
  return event.BarType == EBarType::Country ? EOperateType::BarDrawCountry : EOperateType::BarDrawNormal;
}
// Whatever is neither Force nor ForceElite falls through to the trial kind.
EOperateType kindOfDoubleDrop(const DoubleDrop& event) {
  if (event.FuncType == EFuncType::Force) return EOperateType::DoubleDropForce;
  return event.FuncType == EFuncType::ForceElite ? EOperateType::DoubleDropElite : EOperateType::DoubleDropTrial;
}

namespace {
// Collects tabs in the order of the calls. The reference that event() returns points into the
// vector and holds only until the next tab is appended, so each tab is finished before another is
// added.
class HubTabList {
 public:
  std::vector<HubTab> tabs;

  template <class Event>
  HubTab& event(EOperateType kind, const Event& event) {
    const OperateBaseInfo& base = event.BaseInfo;
    HubTab& tab = tabs.emplace_back(HubTab{kind, base.UUID, base.EndTm, base.Type == EOpeartePlanType::Holiday});
    tab.isNew = g_Self->kNewTagHandler->isActUnRead(base.UUID);
    // Decided at compile time: event types without a hasGift() overload still compile and keep the
    // default of false.
    if constexpr (requires { hasGift(event); }) tab.hasGift = hasGift(event);
    return tab;
  }

  template <class Event>
  void each(EOperateType kind, EventList<Event> list) {
    // Only events that show are counted, so the numerals have no gaps: of three events with two
    // showing, those get places 0 and 1, both with 2 siblings.
    const auto showing = showingEvents(list);
    for (int place = 0; const Event* one : showing) {
      HubTab& tab = event(kind, *one);
      tab.siblings = int(showing.size());
      tab.place = place++;
    }
  }

  // One tab stands for all of them: their window is the same.
  template <class Event>
  void first(EOperateType kind, EventList<Event> list, bool hasGift, bool isNumbered) {
    // The first showing event lends the tab its id, end and new mark. The gift flag comes from the
    // caller, because it speaks for all the events and must replace the one that event() found for
    // this one alone.
    const auto showing = showingEvents(list);
    if (showing.empty()) return;
    HubTab& tab = event(kind, *showing.front());
    tab.hasGift = hasGift;
    if (isNumbered) tab.siblings = int(showing.size());
  }

  void barDraws() {
    const auto showing = showingEvents(&OperateInfo::BarDrawList);
    for (auto one = showing.begin(); one != showing.end(); ++one) {
      HubTab& tab = event(kindOfBarDraw(**one), **one);
      // Siblings are counted per BarType, and the place is the number of earlier draws of the same
      // type. For Country, another type, Country, the siblings are 2, 1, 2 and the places 0, 0, 1.
      tab.siblings = int(std::ranges::count(showing, (*one)->BarType, &TargetEvent::BarType));
      tab.place = int(std::ranges::count(showing.begin(), one, (*one)->BarType, &TargetEvent::BarType));
    }
  }

  // These tabs leave the id empty, so isSameEvent() tells them apart by kind alone. Without
  // `endTm` the tab carries no end.
  void mode(EOperateType kind, bool shows, bool hasGift, bool isNew = false, std::optional<double> endTm = {}) {
    if (shows) tabs.push_back({.kind = kind, .endTm = endTm, .isNew = isNew, .hasGift = hasGift});
  }
};
}  // namespace

std::vector<HubTab> hubTabs() {
  using Kind = EOperateType;
  using Info = OperateInfo;
  const mxSelfRole& self = *g_Self;
  const mxActivityHandler& activity = *self.kActivityHandler;
  const mxNewTagHandler& tags = *self.kNewTagHandler;
  const SuperCard& card = *g_GameData->ActivityInfo->SuperCard;
  const EndlessMineBaseInfo& mine = *g_GameData->EndlessMineBaseInfo;
  // Once day 7 is done, the login tab below changes its kind from the first week to the thirty
  // days; there is one tab for both.
  const bool isFirstWeekOver = activity.getNoviceLoginState(7) == ECommonState::END;

  HubTabList hub;
  hub.mode(Kind::NorviceRecharge, !self.kVipHandler->isNoviceRechargeOver(), self.kVipHandler->hasNoviceRechargeGift());
  hub.each(Kind::RechargeDaily, &Info::RechargeDailyList);
  hub.each(Kind::RechargeDailySingle, &Info::RechargeDailySingleList);
  hub.each(Kind::RechargeDailySum, &Info::RechargeDailySumList);
  hub.each(Kind::RechargeSingle, &Info::RechargeSingleList);
  hub.each(Kind::RechargeSum, &Info::RechargeSumList);
  hub.each(Kind::ConsumDailySum, &Info::ConsumDailySumList);
  hub.each(Kind::ConsumSum, &Info::ConsumSumList);
  hub.first(Kind::LimitTimeHero, &Info::LimitTimeHeroList, self.kOperateHandler->hasLimitTimeHeroGift(), false);
  hub.each(Kind::LimitTimeShop, &Info::LimitTimeShopList);
  hub.each(Kind::LimitVipHero, &Info::LimitVipHeroList);
  hub.each(Kind::LoginSum, &Info::LoginSumList);
  hub.each(Kind::DailyActive, &Info::DailyActiveList);
  hub.barDraws();
  // The kind depends on each event, so each() can't be used here, and siblings and place keep
  // their defaults.
  for (const DoubleDrop* event : showingEvents(&Info::DoubleDropList)) hub.event(kindOfDoubleDrop(*event), *event);
  hub.mode(Kind::Bloody, self.kBloodyHandler->isBloodyShow(), self.kBloodyHandler->hasRedPoint(),
           tags.hasBloodyNewTag(), g_GameData->BloodyBaseInfo->SettleTm);
  hub.each(Kind::PropsExchange, &Info::PropsExchangeList);
  hub.each(Kind::ScratchCard, &Info::ScratchCardList);
  hub.each(Kind::JiZi, &Info::JiZiList);
  hub.each(Kind::CollectHero, &Info::CollectHeroList);
  hub.each(Kind::CipherBox, &Info::CipherBoxList);
  // Of this call and the next at most one adds a tab, as the next requires that no card event
  // shows. The change from one to the other drops the id, which is why isSameEvent() ignores it
  // for this kind.
  hub.first(Kind::SuperCard, &Info::SuperCardList, activity.hasSuperCardGift(), true);
  // Who holds a card finds it here to its end, though it is no longer sold.
  hub.mode(Kind::SuperCard, showingEvents(&Info::SuperCardList).empty() && card.State != ECommonState::NO,
           activity.hasSuperCardGift(), false, card.EndTm);
  hub.each(Kind::LimitTimeCatcher, &Info::LimitTimeCatcherList);
  hub.each(Kind::BarrageCmd, &Info::BarrageCmdList);
  hub.each(Kind::PrayLantern, &Info::PrayLanternList);
  hub.each(Kind::ResourceExchange, &Info::ResourceExchangeList);
  hub.each(Kind::HolidayTask, &Info::HolidayTaskList);
  // A single event and not a list, so whether it shows must be checked here.
  if (isShowing(*operateInfo().FusionInfo)) hub.event(Kind::Fusion, *operateInfo().FusionInfo);
  hub.mode(Kind::EndlessMine, self.kOperateHandler->isShowTime(mine.StartTm, mine.EndTm),
           self.kEndlessMineHandler->hasEndlessAward(), tags.hasEndlessMineNewTag(), mine.EndTm);
  hub.mode(isFirstWeekOver ? Kind::LoginAward30 : Kind::LoginAward, activity.isNoviceLoginOpen(),
           activity.getNoviceLoginNotify());
  // Sign-in, meals and the level pass are added unconditionally, so the result is never empty.
  hub.mode(Kind::DailySign, true, activity.hasSignNotify());
  hub.mode(Kind::LuckyDiamond, activity.isLuckyDiamondShow(), activity.hasLuckyDiamondNotify());
  hub.mode(Kind::DailyTili, true, activity.hasTiliNotify());
  hub.mode(Kind::Zhanling, true, activity.hasZhanlingNotify(), tags.isNewTag(ENewTagType::Upgrade));
  hub.mode(Kind::ArtVote, activity.isArtVoteShow(), activity.hasArtVoteNotify(), tags.isNewTag(ENewTagType::ArtVote));
  // A member of a local object is not moved by itself on return, so without std::move the vector
  // would be copied.
  return std::move(hub.tabs);
}
