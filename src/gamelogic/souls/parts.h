// What the hall and the window of one soul show alike.
#pragma once
#include "gamelogic/common/hero_face.h"

class TabRow;
struct HeroSoulRow;

HeroFace soulFace(const HeroSoulRow& soul);  // with the soul's level in place of the hero's
void showCountryMarks(TabRow& countries);
void showHallTotals(Node& rows);  // five <attr_row/>
