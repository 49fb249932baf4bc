// What a hero is worth: attributes and fight value, as the server counts them from all that the hero has. The client
// only shows and uses them.
#pragma once
#include "gamecore/player/goods.h"

// Sets AttrList and FV.
void countHero(HeroInfo& hero);

// The same for a unit that nobody owns: with all its skills at its level, and the quality and stars usual there.
HeroInfo makeUnit(int templateId, int level);
