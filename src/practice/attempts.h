// Attempts: so many a day, and some more for diamonds, as the VIP level allows. `Info` has DailyCount, CombatCount and
// BuyCombat.
#pragma once
#include "gamecore/trade/vip_tables.h"
#include "practice/player.h"

const VipRow& vipOf(const Player& player);

template <class Info>
void renewAttempts(Info& info, int daily) {
  info.DailyCount = daily;
  info.CombatCount = info.BuyCombat = 0;
}

template <class Info>
void needAttempt(const Info& info) {
  refuseIf(info.CombatCount >= info.DailyCount, ERefusal::NoAttempts);
}

// A sweep asks only here. After a fight it is asked once more: another may have used up the last one meanwhile.
template <class Info>
void takeAttempt(Info& info) {
  needAttempt(info);
  ++info.CombatCount;
}

struct BuyFightsReq {
  int Count{};
  FIELDS(Count)
};
// For modes that count in their own way: pays for so many, of `left` that he may still buy.
void payForAttempts(Player& player, int count, int left, int diamondsEach);

template <class Info>
void buyAttempts(Player& player, Info& info, int count, int limit, int diamondsEach) {
  payForAttempts(player, count, limit - info.BuyCombat, diamondsEach);
  info.BuyCombat += count;
  info.DailyCount += count;
}
