// What the player buys or exchanges several of at once: an entry of an event's shop or list.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "gamebase/award.h"
#include "gamebase/enum.h"

ENUM(EBatchType, E_BarGeneral = 1, E_BarSoldier, E_EndlessExchange, E_EquipHole, E_Exchange, E_GradeRaceScore,
     E_HeroHall, E_HolidayTaskScore, E_JiZi, E_LimitTimeHero, E_LimitVipHero, E_ResourceExchange, E_SeasonHeroJade,
     E_TimeShop, E_Turntable, E_Visit);

struct BatchGoods {
  std::string eventUUID;
  int index = 0;
  std::vector<Award> awards;  // of one; where props are exchanged, what one costs
  std::function<int()> most;  // that he can pay for now, and that are left
  int price = 0;              // of one: diamonds in a time-limited shop, ore in the mine
};
