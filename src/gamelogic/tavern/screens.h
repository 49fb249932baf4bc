// The screens of the tavern.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamebase/types.h"
#include "gamecore/trade/bar_tables.h"

void showBarWnd(int tab = EBarTab::Normal);
void showBarDraw(int barType, const std::vector<Award>& awards);  // what it has brought: one hero, or more
void showBarHopeHeroWnd();
void showBarMoneyWnd(int moneyType);
void showBarPoolWnd(int tab);
void showBarCountryWnd();
