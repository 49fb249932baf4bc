// The screens of the tavern.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamebase/types.h"
#include "gamecore/trade/bar_tables.h"

void showBarWnd(int tab = EBarTab::Normal);
// What a draw has brought; the money comes up after the heroes.
void showBarGetItemWnd(int barType, const Award& drawn, const std::vector<Award>& money = {});
void showBarGetTenWnd(int barType, const std::vector<Award>& drawn, const std::vector<Award>& money = {});
void showBarHopeHeroWnd();
void showBarMoneyWnd(int moneyType);
void showBarPoolWnd(int tab);
void showBarCountryWnd();
