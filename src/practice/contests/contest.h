// What the contests have in common.
#pragma once
#include "gamecore/combat/battle_info.h"
#include "practice/attempts.h"
#include "practice/world.h"

// A fellow of that server whose team has about that fight value, and is none of `others`.
long long rivalOfPower(World& world, int serverId, double power, const std::vector<long long>& others = {});

// A made-up player has paid for nothing: his VIP level is for show, and gives him no edge in battle. His heroes stand
// where they like it best, each with the same share of the gear. Those who keep up with the strongest player have fewer
// skills than their fight value tells, and make up for it. The greater `ease`, the weaker they fight.
BattleTeam teamOfRival(const Player& rival, double ease = 1);

// The newest first, and no more than a list shows.
template <class Entry>
void noteDown(std::vector<Entry>& list, Entry entry) {
  constexpr size_t kEntriesKept = 20;
  list.insert(list.begin(), std::move(entry));
  if (list.size() > kEntriesKept) list.pop_back();
}
