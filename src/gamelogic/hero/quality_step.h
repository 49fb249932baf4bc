// A hero at two steps of quality side by side: <quality_step/> in a layout.
#pragma once
#include "gamecore/player/goods.h"

class Node;

int qualityMaxOf(int heroTid);
void showQualityStep(Node& step, const HeroBaseInfo& hero, int from, int to);
// From his own step to the next, as far as his rarity has one.
void showNextQuality(Node& step, const HeroBaseInfo& hero);
// In a box with a <tb_item/>; without a skill the box hides.
void showOpenedSkill(Node& box, const HeroInfo& hero, int qualityLevel);
