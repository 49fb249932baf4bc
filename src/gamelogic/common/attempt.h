// What must hold before a request is sent, in the order in which the player hears of it:
//
//   attempt({unlocked(EFuncType::HeroQuality), need(hero.Level >= step.heroLvl, 10328), afford(step.costList)},
//           [&] { GS_Hero_QualityUpgrade_Req(hero.TemplateId); });
//
// The first check that fails says why, and nothing else happens. All conditions are reckoned beforehand: none may rely
// on one before it.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "gamebase/award.h"

struct Check {
  bool holds;
  std::function<void()> refuse;
};

Check need(bool holds, int toast);
Check need(bool holds, std::string toast);
inline Check need(bool holds, std::function<void()> refuse) { return {holds, std::move(refuse)}; }
Check unlocked(int func);  // else the lock tip
// Else the player learns where to get the first thing that he lacks; for diamonds he is offered the shop.
Check afford(const std::vector<Award>& costs);
Check afford(const std::vector<Award>& costs, int toast);
Check affordDiamonds(double price);

// True when all held.
bool attempt(std::initializer_list<Check> checks, const std::function<void()>& act = {});
