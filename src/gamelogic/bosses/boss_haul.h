// What a fight against a boss that nobody fells has come to.
#pragma once
#include <vector>

#include "gamebase/award.h"

class Node;
struct BossDetail;

// <boss_hurt/>: the damage on its way to the next chest.
void showHurtBar(Node& bar, const BossDetail& chests, double damage, std::string (*format)(double));
// <boss_awards/>: they pop in one after the other. No touch is taken until they have, and `wait` seconds more.
void popAwards(Node& place, const std::vector<Award>& awards, float wait);
