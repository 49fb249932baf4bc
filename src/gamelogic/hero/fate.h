// What the fate panel, the fate's own window and its celebration all show.
#pragma once
#include <string>

#include "gamecore/hero/growth_tables.h"
#include "gamecore/player/goods.h"

class Button;
class Node;

constexpr int kFateStars = 8;

int fateStarOf(const HeroInfo& hero, int fateId);              // 0 while it isn't active
std::string fateBonusText(const HeroFateRow& fate, int star);  // "P.ATK +10%"
// In a <tb_item/>: with his stars if the player has him, else as an award.
void showFateHero(Node& item, int heroTid);
// Activates or raises it; gray while it can't, gone at the last star.
void showFateButton(Button& button, const HeroInfo& hero, const HeroFateRow& fate);
