// Tasks that ask what a player has or has reached, not what he has done lately.
#pragma once
#include <optional>

class Player;

struct Standing {
  double reach, target;
};
// Nothing for the kinds that count deeds.
std::optional<Standing> standingOf(const Player& player, int type, int n, int m);
