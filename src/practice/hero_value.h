// What a hero is worth: attributes and fight value, as the server counts them from all that the hero has. The client
// only shows and uses them.
#pragma once
#include "gamecore/player/goods.h"

// Sets AttrList and FV.
void countHero(HeroInfo& hero);

// A unit as it usually is at a level: quality and stars, the skills that are open by then. At level 1 it is a new hero.
HeroInfo makeUnit(int templateId, int level);
