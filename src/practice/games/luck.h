// What the rules of the games share.
#pragma once
#include "engine/random.h"
#include "practice/events/schedule.h"

inline bool isLucky(int percent) { return commonRandom().range(1, 100) <= percent; }

template <class Entries>
auto& anyOf(Entries& entries) {
  refuseIf(entries.empty(), ERefusal::NoRow);
  return entries[size_t(commonRandom().range(0, int(entries.size()) - 1))];
}

// Takes the props of an event that is over, and gives what they sell for.
std::vector<Award> buyBackProps(Player& player, std::initializer_list<int> propsIds);
