/*
 * Brings four kinds of trading events into one form, EventOffer, and counts how often the player
 * can pay a price. EventOffer::affordable() joins that count with the limit, which each offersOf()
 * fills with the allowed and the used number.
 */
#include "gamecore/events/event_offer.h"

#include "gamebase/award.h"
#include "gamebase/count_text.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"

int getResourceExchangeCount(const std::vector<Award>& costs) {
  int times = costs.empty() ? 0 : kAnyNumber;
  // The scarcest resource decides: 10 owned at 2 each and 9 at 3 each allow 3 times. Merging comes
  // first because a resource listed twice as 1 and 1 costs 2, so 3 owned pay once and not three
  // times.
  for (const Award& cost : mergeAwards(costs))
    times =
        std::min(times, timesPayable(double(g_Self->kDataChange->getResourceByType(cost.type, cost.id)), cost.count));
  return times;
}

std::string OfferLimit::text() const { return most == 0 ? "" : outOf(cap(kAnyNumber), most); }

std::vector<EventOffer> offersOf(const LimitTimeShop& event) {
  std::vector<EventOffer> offers;
  for (const TimeShopItem& item : event.ItemList) {
    const Award price = diamonds(item.SalePrice);
    offers.push_back({item.Index, {price}, {item.AwardDetail}, {item.LimitNum, item.Count}});
  }
  return offers;
}

std::vector<EventOffer> offersOf(const PropsExchange& event) {
  std::vector<EventOffer> offers;
  for (const PropsExchangeEntry& entry : event.ExchangeList) {
    // The event names one kind of props for all its entries, which differ only in the number.
    const Award price{EResourceType::Props, event.PropsId, double(entry.PropsNum)};
    offers.push_back({entry.Index, {price}, entry.AwardList, {entry.LimitNum, entry.Count}});
  }
  return offers;
}

std::vector<EventOffer> offersOf(const JiZi& event) {
  std::vector<EventOffer> offers;
  for (const JiZiEntry& entry : event.ExchangeList) {
    EventOffer& offer =
        offers.emplace_back(EventOffer{entry.Index, {}, entry.AwardList, {entry.LimitNum, entry.Count}});
    // Each listed item costs one piece, and a repeated one is added again.
    for (const int props : entry.Props) offer.pay.push_back({EResourceType::Props, props, 1});
  }
  return offers;
}

std::vector<EventOffer> offersOf(const ResourceExchange& event) {
  std::vector<EventOffer> offers;
  for (const ResourceExchangeEntry& entry : event.ExchangeList)
    offers.push_back({entry.Index, entry.SrcList, entry.DstList, {entry.Limit, entry.Count}});
  return offers;
}
