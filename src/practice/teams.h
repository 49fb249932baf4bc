// Who meets in a battle.
#pragma once
#include "gamecore/combat/battle_info.h"
#include "gamecore/feature/stages.h"
#include "gamecore/player/goods.h"

BattleHeroDetail battleHero(const HeroInfo& hero, int slot);
// The enemies of a stage, whose boss may fight as one.
BattleTeam makeNpcTeam(const NpcTeamRow& team, bool withBoss);
