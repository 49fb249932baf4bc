// Who has beaten the player in a mode that is fought in order. He grows tired after a day, and then faster: no team
// that the player's can't beat holds him for long.
#pragma once
#include <algorithm>
#include <cmath>
#include <map>

#include "gamebase/record.h"
#include "practice/calendar.h"
#include "practice/player.h"

struct Hold {
  int stage{};
  Day since{};
  FIELDS(stage, since)

  double strengthLeft(int of) const {
    constexpr double kLeftAtFirst = 0.9;
    constexpr Day kMostDays = 3;
    const auto tiringDays = of == stage ? std::clamp<Day>(today() - since - 1, 0, kMostDays) : 0;
    return std::pow(kLeftAtFirst, double(tiringDays * tiringDays));
  }
  void settle(int fought, bool won) {
    if (won && fought == stage) *this = {};
    if (!won && fought != stage) *this = {fought, today()};
  }
};

struct Holds {
  static constexpr std::string_view kName = "holds";
  std::map<int, Hold> modes;  // by EFuncType
  FIELDS(modes)
};

inline Hold& holdIn(Player& player, EFuncType mode) { return player.state<Holds>().modes[mode]; }
