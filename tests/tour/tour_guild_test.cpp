/*
 * Tours the guild windows in two states of the player: still without a guild, and leading one. The
 * second test joins a guild, moves the clock and edits the guild's record before the first window
 * opens, since the stops show what that set-up left behind. Stops that depend on guild data ask
 * for it again before they open their window.
 */
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild/screens.h"
#include "gamelogic/guild_activities/screens.h"
#include "in_guild.h"
#include "practice/fellows.h"
#include "tour.h"

TEST_F(Tour, FindingAGuild) {
  visit({{"qnLegionNoWnd", [] { showLegionNoWnd(); }},
         {"qnLegionMemberWnd", [] { GS_Legion_TipsInfo_Req(1004); }},
         {"qnLegionCreateWnd", showLegionCreateWnd},
         {"qnLegionJoinCdClearWnd wait", [] { showLegionJoinCdClearWnd(86'000, LegionParting::CoolDown); }},
         {"qnLegionJoinCdClearWnd quit", [] { showLegionJoinCdClearWnd(0, LegionParting::Quit); }}});
}

TEST_F(Tour, OwnGuild) {
  GS_Legion_JoinQuick_Req();
  wait(1);
  // Moves to 18:30 tomorrow, for passDays takes days and the difference is in seconds. From 12:30
  // today that is 30 hours, so 1.25 days.
  passDays((startOf(today() + 1, 18.5) - calendarTime()) / kSecondsPerDay);
  // The player becomes leader, with three applications waiting, each made half an hour (1800
  // seconds) ago.
  changeGuild(driver, [this](Guild& guild) {
    guild.set.LeaderId = driver.player().id();
    guild.givenThisWeek = 3400;
    for (const int number : {400, 500, 600})
      guild.applications.push_back({fellowId(12, number), calendarTime() - 1800});
  });
  // Names come in the language in use.
  const auto fresh = [this](const std::function<void()>& open) {
    // Returns a closure, so the request goes out when the stop is visited. The log time is set
    // back to -1 first, and the short wait leaves time for the answer before the window opens.
    return [this, open] {
      myLegion().lastLogTime = -1;
      GS_Legion_Data_Req(false);
      wait(0.2);
      open();
    };
  };
  const auto roll = [this] {
    // An earlier roll is ended before the window opens, so that btnStart can be tapped on a new
    // one.
    GS_LegionAux_RollingEnd_Req();
    wait(4);
    showLegionRolling();
    wait(0.5);
    tap("btnStart");
  };
  visit({{"qnLegionWnd", fresh([] { showLegionSceneWnd(); })},
         {"qnLegionMenuWnd", fresh([] { showLegionMenuWnd(); })},
         {"qnLegionMenuWnd members", fresh([] { showLegionMenuWnd(LegionMenu_List); })},
         {"qnLegionMenuWnd log", fresh([] { showLegionMenuWnd(LegionMenu_Log); })},
         {"qnLegionTipWnd", showLegionTipWnd},
         {"qnLegionAuthorityWnd", showLegionAuthorityWnd},
         {"qnLegionManageWnd", fresh([] { showLegionManage(myLegion().memberList.at(1)); })},
         {"qnLegionApplyWnd", showLegionApplyWnd},
         {"qnLegionLimitedWnd", showLegionLimitSetWnd},
         {"qnLegionChangeWnd", fresh(showLegionChangeWnd)},
         {"qnLegionSignChangeWnd", showLegionSignChangeWnd},
         {"qnLegionDonateWnd", fresh(showLegionDonateWnd)},
         {"qnLegionDinnerWnd", showLegionDinner},
         {"qnLegionBossWnd", showLegionBossWnd},
         {"qnLegionBossBuffWnd", showLegionBossBuff},
         {"qnLegionBossRankWnd", GS_LegionBoss_RankList_Req},
         {"qnLegionBossAwardWnd", showLegionBossAward},
         // The last: what he wins is seen in the others.
         {"qnLegionRollingWnd", roll, {.seconds = 6}}});
}
