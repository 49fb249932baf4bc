// Events that reward amounts: of recharges, diamonds spent, days, draws and heroes.
#include "engine/lists.h"
#include "gamecore/events/event_hub.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/hero/hero_table.h"
#include "practice/events/schedule.h"

namespace {
template <EOperateType kind>
void settleTargets(World& world, Player& player, const TargetEvent& event) {
  // The hook's signature has no place for the kind, so the template argument carries it to the
  // mail.
  mailEventAwards(world, player, kind, unclaimedAwards(event.TargetList));
}
template <EOperateType kind>
void renewTargets(World& world, Player& player, TargetEvent& event) {
  // Settling has to come first: it finds the reached but untaken awards by the State that the loop
  // below sets back to NO. The other way round they would be lost at the change of day.
  settleTargets<kind>(world, player, event);
  event.Count = 0;
  for (TargetEntry& target : event.TargetList) target.State = ECommonState::NO;
}
void settleDrawTargets(World& world, Player& player, const TargetEvent& event) {
  // One list holds the events of several draws, so the kind for the mail is worked out from the
  // event and cannot be a template argument.
  mailEventAwards(world, player, kindOfBarDraw(event), unclaimedAwards(event.TargetList));
}
// Only the day's sum goes. The targets keep their State, so that addToDay goes on with the next
// entry on another day.
void forgetYesterday(World&, Player&, TargetEvent& event) { event.Count = 0; }
// The day is added before the comparison: the first call on a Count of 0 already reaches a target
// of 1.
void countLoginDay(World&, Player&, TargetEvent& event) { reachTargets(event.TargetList, ++event.Count); }

// One name gives the text, the list in OperateInfo and the EOperateType, so the three must be
// spelled alike. RechargeSum, for example, becomes "RechargeSum", RechargeSumList and
// EOperateType::RechargeSum.
#define TARGET_KIND(name, newDay)                                                \
  constexpr EventKind<TargetEvent> k##name {                                     \
#name, &OperateInfo::name##List, newDay, settleTargets < EOperateType::name> \
  }
TARGET_KIND(RechargeDaily, forgetYesterday);
TARGET_KIND(RechargeDailySingle, renewTargets<EOperateType::RechargeDailySingle>);
TARGET_KIND(RechargeDailySum, renewTargets<EOperateType::RechargeDailySum>);
// Without a step for the new day, sum and states run on from one day to the next.
TARGET_KIND(RechargeSingle, nullptr);
TARGET_KIND(RechargeSum, nullptr);
TARGET_KIND(ConsumDailySum, renewTargets<EOperateType::ConsumDailySum>);
TARGET_KIND(ConsumSum, nullptr);
TARGET_KIND(LoginSum, countLoginDay);
TARGET_KIND(CollectHero, nullptr);
#undef TARGET_KIND
constexpr EventKind<TargetEvent> kBarDraw{"BarDraw", &OperateInfo::BarDrawList, nullptr, settleDrawTargets};

// ---- How a deed counts. True when it has reached a target ----
bool addUp(TargetEvent& event, const Deed& deed) { return reachTargets(event.TargetList, event.Count += deed.count); }
// The type is compared first, so a draw of another type leaves Count as it was.
bool addDraws(TargetEvent& event, const Deed& deed) { return deed.detail == event.BarType && addUp(event, deed); }

// One recharge earns one award, the greatest that it is enough for.
bool matchOne(TargetEvent& event, const Deed& deed) {
  // With targets 6, 30 and 98, a recharge of 50 marks 30. A second one of 50 marks 6, as 30 is no
  // longer NO, and a third finds nothing and returns false. Recharges are not added up here.
  TargetEntry* best = nullptr;
  for (TargetEntry& target : event.TargetList)
    if (target.State == ECommonState::NO && target.Target <= deed.count && (!best || target.Target > best->Target))
      best = &target;
  if (best) best->State = ECommonState::YES;
  return best;
}

// Each day on which he recharges enough earns the next award.
bool addToDay(TargetEvent& event, const Deed& deed) {
  // The sum before this deed is kept, because the test below asks whether this very deed has
  // crossed the target.
  const double before = std::exchange(event.Count, event.Count + deed.count);
  const auto next = findIn(event.TargetList, int(ECommonState::NO), &TargetEntry::State);
  // With Target 10 and recharges of 6, the first goes from 0 to 6 and fails, the second from 6 to
  // 12 and earns the entry. A third starts at 12, so it cannot cross another Target of 10 on the
  // same day. When no entry is left at NO, next is null and the sum still grows.
  if (!next || before >= next->Target || event.Count < next->Target) return false;
  next->State = ECommonState::YES;
  return true;
}

// A deed may stand in several rows: one recharge is offered to five kinds, each with its own way
// to count. LoginSum and CollectHero are absent because the change of day and the review count for
// them.
constexpr struct {
  ETaskType deed;
  const EventKind<TargetEvent>& kind;
  bool (*count)(TargetEvent&, const Deed&);
} kCountedDeeds[]{
    {ETaskType::Recharge, kRechargeDaily, addToDay}, {ETaskType::Recharge, kRechargeDailySingle, matchOne},
    {ETaskType::Recharge, kRechargeDailySum, addUp}, {ETaskType::Recharge, kRechargeSingle, matchOne},
    {ETaskType::Recharge, kRechargeSum, addUp},      {ETaskType::CostDiamond, kConsumDailySum, addUp},
    {ETaskType::CostDiamond, kConsumSum, addUp},     {ETaskType::BarDraw, kBarDraw, addDraws}};

// Those packs say that they count for no event.
bool isWeeklyPack(const Player& player, const Deed& deed) {
  // The type must be tested first, since detail means something else for other deeds: for a draw
  // it is compared with BarType.
  return deed.type == ETaskType::Recharge &&
         std::ranges::any_of(player.data.OperateInfo->RechargeGiftList, [&](const RechargeGift& gifts) {
           return contains(gifts.GoodsList, deed.detail, &RechargeGoods::GoodsId);
         });
}

// Every running event of a matching kind counts the deed for itself. A sync follows only where the
// deed has reached a target; a sum that has merely grown causes none.
void countForTargets(World& world, Player& player, const Deed& deed) {
  if (isWeeklyPack(player, deed)) return;
  for (const auto& counted : kCountedDeeds)
    if (counted.deed == deed.type)
      for (TargetEvent& event : counted.kind.of(player))
        if (counted.count(event, deed)) world.sync(player.id(), "GS_Operate_Data_Req");
}

void countCollectedHeroes(World& world, Player& player) {
  if (player.data.OperateInfo->CollectHeroList.empty()) return;
  for (TargetEvent& event : kCollectHero.of(player)) {
    // Counted afresh from the heroes he has instead of added to, so that repeated reviews cannot
    // count a hero twice.
    event.Count = double(std::ranges::count_if(player.data.HeroList, [&](const HeroInfo& hero) {
      return mxHeroTable.getHeroRarity(hero.key()) == event.Rarity;
    }));
    if (reachTargets(event.TargetList, event.Count)) world.sync(player.id(), "GS_Operate_Data_Req");
  }
}
}  // namespace

// Claims go through takeEventTarget for all ten kinds; they differ only in how a target comes to
// be reached. A new kind needs its request here, its place in passTime and something that counts
// for it.
extern const Feature targetEventsFeature{
    .rules = {{"GS_Operate_RechargeDaily_Req", eventRule(kRechargeDaily, takeEventTarget<TargetEvent>)},
              {"GS_Operate_RechargeDailySingle_Req", eventRule(kRechargeDailySingle, takeEventTarget<TargetEvent>)},
              {"GS_Operate_RechargeDailySum_Req", eventRule(kRechargeDailySum, takeEventTarget<TargetEvent>)},
              {"GS_Operate_RechargeSingle_Req", eventRule(kRechargeSingle, takeEventTarget<TargetEvent>)},
              {"GS_Operate_RechargeSum_Req", eventRule(kRechargeSum, takeEventTarget<TargetEvent>)},
              {"GS_Operate_ConsumDailySum_Req", eventRule(kConsumDailySum, takeEventTarget<TargetEvent>)},
              {"GS_Operate_ConsumSum_Req", eventRule(kConsumSum, takeEventTarget<TargetEvent>)},
              {"GS_Operate_LoginSum_Req", eventRule(kLoginSum, takeEventTarget<TargetEvent>)},
              {"GS_Operate_CollectHero_Req", eventRule(kCollectHero, takeEventTarget<TargetEvent>)},
              {"GS_Operate_BarDraw_Req", eventRule(kBarDraw, takeEventTarget<TargetEvent>)}},
    .passTime = keepEvents<kRechargeDaily, kRechargeDailySingle, kRechargeDailySum, kRechargeSingle, kRechargeSum,
                           kConsumDailySum, kConsumSum, kLoginSum, kCollectHero, kBarDraw>,
    .did = countForTargets,
    .review = countCollectedHeroes};
