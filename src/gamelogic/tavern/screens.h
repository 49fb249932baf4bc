// The screens of the tavern.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamebase/types.h"
#include "gamecore/trade/bar_tables.h"

void showBarWnd(int tab = EBarTab::Normal);
void showBarGetItemWnd(const Award& drawn);
void showBarGetTenWnd(const std::vector<Award>& drawn);
void showBarHopeHeroWnd();
void showBarMoneyWnd(int moneyType);
void showBarPoolWnd(int tab);
void showBarCountryWnd();
