// Who meets in a battle.
#pragma once
#include "gamecore/combat/battle_info.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/game_data.h"

BattleHeroDetail battleHero(const HeroInfo& hero, int slot);
// The enemies of a stage, whose boss may fight as one. Their fight value is that of the team that they are a match for.
BattleTeam makeNpcTeam(const NpcTeamRow& team, bool withBoss, double share = 1);  // of their strength
// Against the game's own teams the player has the upper hand: two equal ones would nearly always end in his victory.
// With so much more, equal power is a fight that can be lost.
inline constexpr double kUpperHand = 1.35;
// The same with a fight value of its own, and the one that a team has by the level of an owner who comes every day.
BattleTeam makeTeamOfPower(NpcTeamRow team, double power, bool withBoss);
double usualPower(int level);
std::vector<BattleTeam> makeWaves(const ForceLevelRow& stage, double share = 1);
// The heroes that a player has placed, under his formation.
BattleTeam makePlayerTeam(const GameData& data);
