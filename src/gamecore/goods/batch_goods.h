// What the player buys or exchanges several of at once: an entry of an event's shop or list.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "gamebase/award.h"

struct BatchGoods {
  std::string eventUUID;
  int index = 0;
  std::vector<Award> awards;  // of one; where props are exchanged, what one costs
  int price = 0;              // of one: diamonds in a time-limited shop, ore in the mine
  std::optional<int> left{};  // in a time-limited shop that sells only so many
};
