// What the contests have in common.
#pragma once
#include "gamecore/trade/vip_tables.h"
#include "practice/world.h"

struct BuyFightsReq {
  int Count{};
  FIELDS(Count)
};
// The player pays for so many more attempts, of `left` that he may still buy.
void payForFights(Player& player, const BuyFightsReq& request, int left, int diamondsEach);
const VipRow& vipOf(const Player& player);

// A fellow whose team is about `share` as strong as the player's, and is none of `others`.
long long rivalOf(World& world, const Player& player, double share, const std::vector<long long>& others = {});

// The newest first, and no more than a list shows.
template <class Entry>
void noteDown(std::vector<Entry>& list, Entry entry) {
  constexpr size_t kEntriesKept = 20;
  list.insert(list.begin(), std::move(entry));
  if (list.size() > kEntriesKept) list.pop_back();
}
