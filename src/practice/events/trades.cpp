/*
 * Carries out the trades of events and adds what events contribute to the drops of a stage. A
 * request goes through tradeOffer, which finds the entry's counter and the terms shown for it, and
 * on to tradeTimes, which checks limit and room, takes the price and gives the awards.
 * exchangeProps then adds the props spent to the event's own sum, from which its targets are
 * reached. withEventDrops stands apart from this: it reads the running events and changes only the
 * list of drops that it was handed.
 */
#include "practice/events/trades.h"

#include "engine/lists.h"
#include "engine/random.h"
#include "gamecore/events/event_offer.h"
#include "gamecore/events/operate_types.h"
#include "practice/events/schedule.h"

void tradeTimes(Player& player, int times, int& used, int limit, std::vector<Award> price, std::vector<Award> awards) {
  // This has to come before the multiplication: a count of 0 or less would turn price and awards
  // to nothing or into their opposite.
  refuseIf(times < 1 || times > kAnyNumber, ERefusal::IllegalRequest);
  refuseIf(OfferLimit{limit, used}.cap(times) < times, ERefusal::SoldOut);
  // Both lists are copies, so the event's own entries keep their amounts for a single trade. Three
  // times a price of 50 is paid as 150.
  for (std::vector<Award>* list : {&price, &awards})
    for (Award& one : *list) one.count *= times;
  // Room is asked for with the multiplied awards and before anything is paid.
  player.needRoomFor(awards);
  player.pay(price);
  used += times;
  player.award(awards);
}

std::vector<Award> withEventDrops(const Player& player, EFuncType mode, std::vector<Award> drops) {
  const OperateInfo& events = *player.data.OperateInfo;
  // Doubling comes before the props of events are added, so those are never doubled.
  if (contains(events.DoubleDropList, int(mode), &DoubleDrop::FuncType))
    for (Award& drop : drops)
      if (canDropDouble(drop)) drop.count *= 2;
  // A trial gets the doubling but no props.
  if (mode == EFuncType::Trial) return drops;

  const auto mayDrop = [&](const PropsDrop& props) {
    // Rates are percentages, and each prop is rolled for by itself, so that one victory may bring
    // several or none.
    if (100 * commonRandom().fraction() < (mode == EFuncType::Force ? props.campaignRate() : props.rate))
      drops.push_back({EResourceType::Props, props.id, 1});
  };
  for (const PropsExchange& event : events.PropsExchangeList) mayDrop({event.PropsId, 100});
  for (const JiZi& event : events.JiZiList) std::ranges::for_each(event.Props, mayDrop);
  return drops;
}

namespace {
// Only this one of the five kinds here has a step for settling: its chests may have been reached
// and not taken.
void settleExchange(World& world, Player& player, const PropsExchange& event) {
  mailEventAwards(world, player, EOperateType::PropsExchange, unclaimedAwards(event.TargetList));
}
constexpr EventKind<LimitTimeShop> kTimeShop{"LimitTimeShop", &OperateInfo::LimitTimeShopList};
constexpr EventKind<PropsExchange> kPropsExchange{"PropsExchange", &OperateInfo::PropsExchangeList, nullptr,
                                                  settleExchange};
constexpr EventKind<JiZi> kJiZi{"JiZi", &OperateInfo::JiZiList};
constexpr EventKind<ResourceExchange> kResourceExchange{"ResourceExchange", &OperateInfo::ResourceExchangeList};
constexpr EventKind<DoubleDrop> kDoubleDrop{"DoubleDrop", &OperateInfo::DoubleDropList};

// On the terms that the client shows.
template <class Event, auto entries>
void tradeOffer(Player& player, Event& event, const EventReq& request) {
  // A reference into the event, so that what tradeTimes adds to `used` stays in the entry.
  int& used = entryOf(event.*entries, request.Index).Count;
  const std::vector<EventOffer> offers = offersOf(event);
  // The result is not compared with the end, so offersOf must give an offer for every index that
  // entryOf finds. It refers into `offers`, which has to live until the trade is done.
  const EventOffer& offer = *std::ranges::find(offers, request.Index, &EventOffer::index);
  tradeTimes(player, request.Count, used, offer.limit.most, offer.pay, offer.get);
}

// The chests are for props spent.
void exchangeProps(Player& player, PropsExchange& event, const EventReq& request) {
  tradeOffer<PropsExchange, &PropsExchange::ExchangeList>(player, event, request);
  // Counted after the trade, so a refused one adds nothing. Three trades of 10 props add 30.
  event.Count += double(entryOf(event.ExchangeList, request.Index).PropsNum) * request.Count;
  reachTargets(event.TargetList, event.Count);
}
}  // namespace

extern const Feature tradeEventsFeature{
    .rules = {{"GS_Operate_LimitTimeShop_Req",
               eventRule(kTimeShop, tradeOffer<LimitTimeShop, &LimitTimeShop::ItemList>)},
              {"GS_Operate_PropsExchange_Req", eventRule(kPropsExchange, exchangeProps)},
              {"GS_Operate_PropsExchangeTarget_Req", eventRule(kPropsExchange, takeEventTarget<PropsExchange>)},
              {"GS_Operate_JiZi_Req", eventRule(kJiZi, tradeOffer<JiZi, &JiZi::ExchangeList>)},
              {"GS_Operate_ResourceExchange_Req",
               eventRule(kResourceExchange, tradeOffer<ResourceExchange, &ResourceExchange::ExchangeList>)}},
    .passTime = keepEvents<kTimeShop, kPropsExchange, kJiZi, kResourceExchange, kDoubleDrop>};
