/*
 * Brings up the tavern's windows and the cards shown for new heroes and equipment. A test hands
 * visit() a list in which a name stands beside the lambda that opens the window, some with a time
 * in seconds of their own. The lambdas call the screens directly with made-up awards, so what they
 * show doesn't hang on a draw; the hope list is put into the player's data first.
 */
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/tavern/screens.h"
#include "tour.h"

namespace {
Award drawnHero(int id, bool had = false) { return {.type = EResourceType::Hero, .id = id, .count = 1, .bHave = had}; }
}  // namespace

TEST_F(Tour, Showcases) {
  visit({
      {"qnBarGetHeroCardWnd", [] { showBarGetHeroCardWnd({drawnHero(2004)}); }, {.seconds = 1.6}},
      {"qnBarGetNewHeroWnd",
       [] {
         showBarGetNewHeroWnd({drawnHero(2014, true), drawnHero(4104, true)});
       }},
      {"qnShowNewEquipWnd", [] { showNewEquipWnd({1050101}); }, {.seconds = 1.8}},
  });
}

TEST_F(Tour, Tavern) {
  change(R"({"data": {"BarInfo": {"HopeInfo": {"NextRefresh": 1700500000,
                                               "HopeList": [{"Index": 1, "TemplateId": 1002, "State": 1}]}}}})");
  // Nine heroes, five of them marked as had before, and five fragments of hero 3014 make up the
  // ten. The lambda below holds the list by reference, so it must live until visit() returns.
  const std::vector<Award> ten{drawnHero(4104),       drawnHero(2103, true),
                               drawnHero(1008, true), drawnHero(1101),
                               drawnHero(1102),       drawnHero(1009, true),
                               drawnHero(1103),       drawnHero(2105, true),
                               drawnHero(2006, true), {EResourceType::HeroFrag, 3014, 5}};
  visit({
      {"qnBarWnd", [] { showBarWnd(); }},
      {"qnBarWnd friends", [] { showBarWnd(EBarTab::Friend); }},
      {"qnBarWnd country", [] { showBarWnd(EBarTab::Country); }},
      {"qnBarGetItemWnd", [] { showBarGetItemWnd(EBarType::Normal, drawnHero(4104)); }, {.seconds = 2.6}},
      {"qnBarGetTenWnd", [&] { showBarGetTenWnd(EBarType::Normal, ten); }, {.seconds = 4}},
      {"qnBarHopeHeroWnd", [] { showBarHopeHeroWnd(); }},
      {"qnBarMoneyWnd", [] { showBarMoneyWnd(EMoneyType::BarSoldier); }},
      {"qnBarPoolWnd", [] { showBarPoolWnd(EBarTab::Normal); }},
      {"qnBarCountryWnd", [] { showBarCountryWnd(); }},
  });
}
