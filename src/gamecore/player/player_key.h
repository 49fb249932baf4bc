// Under which key the device keeps something for the player who is in the game: playerKey("_guide_", EFuncType::Arena).
#pragma once
#include "engine/number_text.h"
#include "gamecore/player/self_role.h"

inline std::string playerKey(std::string_view what, int id) {
  return numText(g_Self->getPlayerId()) + std::string(what) + numText(id);
}
