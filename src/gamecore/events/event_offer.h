// What an event trades, as often as the player can pay and its limit allows.
#pragma once
#include <algorithm>

#include "gamecore/events/operate_events.h"

inline constexpr int kAnyNumber = 999'999;
// What is free can be paid any number of times.
inline int timesPayable(double owned, double cost) {
  return cost <= 0 ? kAnyNumber : int(std::clamp<double>(owned / cost, 0, kAnyNumber));
}
int getResourceExchangeCount(const std::vector<Award>& costs);  // the same of what the player owns; 0 for no costs

struct OfferLimit {
  int most{}, used{};  // most 0: none
  bool isUsedUp() const { return most != 0 && used >= most; }
  int cap(int times) const { return most == 0 ? times : std::clamp(most - used, 0, times); }
  std::string text() const;  // "2/3" while two of three are left; empty without a limit
};

struct EventOffer {
  int index{};
  std::vector<Award> pay, get;
  OfferLimit limit;
  int affordable() const { return limit.cap(getResourceExchangeCount(pay)); }
};
std::vector<EventOffer> offersOf(const LimitTimeShop& event);
std::vector<EventOffer> offersOf(const PropsExchange& event);
std::vector<EventOffer> offersOf(const JiZi& event);
std::vector<EventOffer> offersOf(const ResourceExchange& event);
