// What a player's artifacts and their fates bring to each of his heroes.
#pragma once
#include "gamecore/combat/battle_info.h"
#include "gamecore/player/game_data.h"

std::vector<Attr> artifactAttrs(const GameData& data);
std::vector<BattleTriple> artifactEffects(const GameData& data);  // one for each buff
double artifactPower(const GameData& data, double heroPower);     // what those effects are worth to a hero
