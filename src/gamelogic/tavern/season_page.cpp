/*
 * Fills the season's controls on the tavern's own node and keeps no state: each redraw reads the
 * season handler afresh, and the taps bound once work from then on.
 */
#include "gamelogic/tavern/season_page.h"

#include "engine/button.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/season/countdown.h"
#include "gamelogic/season/screens.h"

// With no time left the draws are closed and text 10240 says so; the score button asks here too.
bool areSeasonDrawsOpen() {
  return attempt({need(g_Self->kSeasonHandler->getSeasonLeftTime(ESeasonHeroType::First) > 0, 10240)});
}

void bindSeasonPage(Node& tavern) {
  tavern.at<Button>("btnSeason").onTap([] { execLink("season"); });
  tavern.at<Button>("btnScore").onTap([] {
    if (areSeasonDrawsOpen()) showSeasonScoreWnd(ESeasonHeroType::First);
  });
}

void refreshSeasonPage(Node& tavern) {
  const mxSeasonHandler& season = *g_Self->kSeasonHandler;
  tavern.at("btnSeason/point").visible = season.hasRedPoint();
  tavern.at("btnScore/point").visible = season.hasSeasonHeroScoreNotify();
  tavern.at<Label>("lbSeasonTime").setText(seasonCountdown());
}
