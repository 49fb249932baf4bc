/*
 * Opens three showcase windows through g_MainScene with fixed hero and equipment ids; a hero's
 * bHave flag stays false unless the second argument of hero() sets it.
 */
#include "tour.h"

namespace {
Award hero(int id, bool had = false) { return {.type = EResourceType::Hero, .id = id, .count = 1, .bHave = had}; }
}  // namespace

TEST_F(Tour, Showcases) {
  visit({
      {"qnBarGetHeroCardWnd", [] { g_MainScene->showBarGetHeroCardWnd({hero(2004)}); }, {.seconds = 1.6}},
      {"qnBarGetNewHeroWnd", [] { g_MainScene->showBarGetNewHeroWnd({hero(2014, true), hero(4104, true)}); }},
      {"qnShowNewEquipWnd", [] { g_MainScene->showNewEquipWnd({1050101}); }, {.seconds = 1.8}},
  });
}
