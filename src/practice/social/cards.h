// What one player is told of another.
#pragma once
#include "gamecore/social/player_card.h"
#include "practice/world.h"

RoleStateInfo roleStateOf(const World& world, const Player& who);
// The heroes that he has placed, in the order of their slots.
std::vector<CardHero> placedHeroesOf(const Player& who);
