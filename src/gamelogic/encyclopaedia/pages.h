// The three pages of the encyclopaedia. Each is filled for one hero, of what is known so far.
#pragma once
#include "gamelogic/common/attempt.h"

class Node;

void showHeroFacts(Node& page, int heroTid);
void showHeroSquads(Node& page, int heroTid);
void showHeroComments(Node& page, int heroTid);

// A player has his say once a day.
Check aDayHasPassed(double since);
