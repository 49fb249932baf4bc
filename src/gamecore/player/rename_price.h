#pragma once
#include "gamebase/award.h"

struct GameData;

// What another name costs this player: nothing the first time, then a card, or diamonds when he has none.
Award renamePrice(const GameData& data);
