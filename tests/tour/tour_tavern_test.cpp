#include "gamecore/feature/bar_handler.h"
#include "gamecore/player/self_role.h"
#include "tour.h"

namespace {
Award hero(int id, bool had = false) { return {.type = EResourceType::Hero, .id = id, .count = 1, .bHave = had}; }
}  // namespace

TEST_F(Tour, Showcases) {
  visit({
      {"qnBarGetHeroCardWnd", [] { g_MainScene->showBarGetHeroCardWnd({hero(2004)}); }, {.seconds = 1.6}},
      {"qnBarGetNewHeroWnd",
       [] {
         g_MainScene->showBarGetNewHeroWnd({hero(2014, true), hero(4104, true)});
       }},
      {"qnShowNewEquipWnd", [] { g_MainScene->showNewEquipWnd({1050101}); }, {.seconds = 1.8}},
  });
}

TEST_F(Tour, Tavern) {
  change(R"({"data": {"BarInfo": {"HopeInfo": {"NextRefresh": 1700500000,
                                               "HopeList": [{"Index": 1, "TemplateId": 1002, "State": 1}]}}}})");
  g_Self->kBarHandler->lastbarTab = EBarTab::Normal;
  const std::vector<Award> ten{
      hero(4104),       hero(2103, true), hero(1008, true), hero(1101), hero(1102),
      hero(1009, true), hero(1103),       hero(2105, true), hero(2006, true), {EResourceType::HeroFrag, 3014, 5}};
  visit({
      {"qnBarWnd", [] { g_MainScene->showBarWnd(); }},
      {"qnBarWnd friends", [] { g_MainScene->showBarWnd(EBarTab::Friend); }},
      {"qnBarWnd country", [] { g_MainScene->showBarWnd(EBarTab::Country); }},
      {"qnBarGetItemWnd", [] { g_MainScene->showBarGetItemWnd(hero(4104)); }, {.seconds = 2.6}},
      {"qnBarGetTenWnd", [&] { g_MainScene->showBarGetTenWnd(ten); }, {.seconds = 4}},
      {"qnBarHopeHeroWnd", [] { g_MainScene->showBarHopeHeroWnd(); }},
      {"qnBarMoneyWnd", [] { g_MainScene->showBarMoneyWnd(EMoneyType::BarSoldier); }},
      {"qnBarPoolWnd", [] { g_MainScene->showBarPoolWnd(EBarTab::Normal); }},
      {"qnBarCountryWnd", [] { g_MainScene->showBarCountryWnd(); }},
  });
}
