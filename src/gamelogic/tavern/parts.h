// What the windows of the tavern share.
#pragma once
#include <string>
#include <vector>

#include "gamebase/award.h"
#include "gamelogic/common/hero_face.h"

// Asks for one draw or ten, or tells the player what he lacks. True when the request has gone out.
bool onBar(int barType, int count, bool again = false);

std::vector<int> seasonHeroes();  // of the draw that runs; the main one first
// The heroes of that rarity whom a tab's draws can bring.
std::vector<int> poolHeroes(int barTab, int rarity);

// In the tavern a hero goes by his plain name, in the frame of his rarity.
HeroFace tavernFace(int heroTid, const HeroBaseInfo* held = nullptr);

// <bar_wish/>: the wished hero, or with 0 an empty place.
Button& showWish(Node& slot, int heroTid, bool isObtained);
// The time until the wishes are reset; empty once it has passed.
std::string countDownWishes();
// From then on, for the tavern's pulse alone: the server's clock may not be that far yet, and answer with the old time.
void askForResetWishes();

double countryTimeLeft();  // until the country pool is another's
