// What a hero is worth: attributes and fight value, as the server counts them from all that the hero has. The client
// only shows and uses them.
#pragma once
#include "gamecore/player/game_data.h"

// Sets AttrList and FV. `more` is what others lend the hero.
void countHero(HeroInfo& hero, const std::vector<Attr>& more = {});
// All heroes of a player, with what his souls, formations, artifacts, frame and partners add, and the fight value of
// his team.
void countPlayer(GameData& data);

// A unit as it usually is at a level: quality and stars, the skills that are open by then. At level 1 it is a new hero.
HeroInfo makeUnit(int templateId, int level);
