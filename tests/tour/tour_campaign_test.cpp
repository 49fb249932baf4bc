#include "gamelogic/messages/msg_force.h"
#include "tour.h"

TEST_F(Tour, Campaign) {
  visit({
      {"qnMainWnd campaign", [] { g_MainScene->showMain(EMainTab::Force); }, {.excused = {"globe/marker"}}},
      {"qnForceLevelWnd", [] { g_MainScene->showForceLevelWnd(24); }},
      {"qnForceLevelWnd passed", [] { g_MainScene->showForceLevelWnd(3); }},
      {"qnLevelWnd", [] { g_MainScene->showLevelWnd(200009); }},
      {"qnForceSweepWnd", [] { GS_Force_SaoDang_Req(200009, 3); }, {.seconds = 1.5}},
      {"qnForceTargetWnd", [] { g_MainScene->showForceTargetWnd(); }},
      {"qnShowNewForceChapterWnd", [] { g_MainScene->showNewForceChapterWnd(24, {}); }, {.seconds = 0.8}},
  });
}
