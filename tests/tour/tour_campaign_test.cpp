/*
 * Opens the campaign's windows in a single visit, mostly through their show functions; the sweep
 * is started by sending its request instead, so its window depends on the reply.
 */
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/main/screens.h"
#include "tour.h"

TEST_F(Tour, Campaign) {
  visit({
      {"qnMainWnd campaign", [] { showMain(EMainTab::Force); }, {.excused = {"globe/marker"}}},
      {"qnForceLevelWnd", [] { showForceLevelWnd(24); }},
      {"qnForceLevelWnd passed", [] { showForceLevelWnd(3); }},
      {"qnLevelWnd", [] { showLevelWnd(200009); }},
      {"qnForceSweepWnd", [] { GS_Force_SaoDang_Req(200009, 3); }, {.seconds = 1.5}},
      {"qnForceTargetWnd", [] { showForceTargetWnd(); }},
      {"qnShowNewForceChapterWnd", [] { showNewForceChapterWnd(24, {}); }, {.seconds = 0.8}},
  });
}
