/*
 * Covers titles, daily tasks, passes, the season and the newcomers' rewards. Each test sets
 * progress with change, visits the windows that show it, and often changes the state again for a
 * second visit, because all screens within one visit start from the same data. Many windows are
 * opened by the link name a player would follow, the rest by their show functions. Days are moved
 * on where a window depends on the player's age.
 */
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/novice/screens.h"
#include "gamelogic/passes/screens.h"
#include "gamelogic/season/screens.h"
#include "gamelogic/tasks/screens.h"
#include "gamelogic/tavern/screens.h"
#include "tour.h"

TEST_F(Tour, TasksAndTitles) {
  // Only the first task is reached, with State 2 and 1 of 1; the other three give just an id and a
  // type. Daily activity stands at 65 with the award at 30 already recorded.
  change(R"({"data": {"PeerageInfo": {"BaseInfo": {"PeerageId": 12}, "UpgradeTask": [
                {"TaskId": 121, "TaskType": 301, "State": 2, "Reach": 1, "Target": 1},
                {"TaskId": 122, "TaskType": 311}, {"TaskId": 123, "TaskType": 343}, {"TaskId": 124, "TaskType": 316}]},
              "DailyTaskInfo": {"TaskTarget": {"Active": 65, "AwardRecord": [30]}}}})");
  visit({
      {"qnMainWnd title", [] { execLink("peerage"); }},
      {"qnMainWnd daily", [] { execLink("task"); }},
      {"qnPeerageAwardWnd", showPeerageAwardWnd},
      {"qnPeerageUpShowWnd", showPeerageUpShowWnd, {.seconds = 2.3}},
      {"qnMijiWnd", [] { execLink("miji"); }},
  });
  // At title 36 the list of upgrade tasks is emptied, as there is no higher title to work for.
  change(R"({"data": {"PeerageInfo": {"BaseInfo": {"PeerageId": 36}, "UpgradeTask": []}}})");
  visit({{"qnMainWnd highest title", [] { execLink("peerage"); }}});
}

TEST_F(Tour, Passes) {
  visit({{"qnMainWnd themes", [] { execLink("overlord"); }}, {"qnMainWnd theme", [this] {
                                                                execLink("overlord");
                                                                // The page needs a moment to appear before a theme
                                                                // in its list can be tapped.
                                                                wait(0.3);
                                                                tap("listThemes/btnTouch#2");
                                                              }}});
  // The level is 12 and LowAward 11, so the award record trails the level by one.
  change(R"({"data": {"OverlordInfo": {"BaseInfo": {"HeroTid": 2014}, "ScoreInfo": {"Score": 36},
                                       "LevelInfo": {"Level": 12, "Exp": 20, "LowAward": 11}},
                      "ActivityInfo": {"Zhanling": {"LowAward": 66}}}})");
  visit({
      {"qnMainWnd pass", [] { execLink("overlord"); }},
      {"qnOverlordActiveWnd", showOverlordActiveWnd},
      {"qnOverlordLevelUpWnd", showOverlordLevelUpWnd},
      {"qnOverlordSubjectWnd", showOverlordSubjectWnd},
      {"qnUpgradeWnd", [] { execLink("upgrade"); }},
      {"qnUpgradeActiveWnd", showUpgradeActiveWnd},
  });
  // The pass becomes active only after the first round of screens, so the same link shows it both
  // before and after it is bought.
  change(R"({"data": {"OverlordInfo": {"BaseInfo": {"Active": 1}}}})");
  visit({
      {"qnMainWnd pass bought", [] { execLink("overlord"); }},
      {"qnOverlordRankWnd", showOverlordRankWnd},
      {"qnOverlordScoreWnd", showOverlordScoreWnd},
  });
}

TEST_F(Tour, Season) {
  // Activity is at 200 while only the award at 50 is recorded.
  change(R"({"give": [[1, 54, 12], [1, 55, 1]],
             "data": {"MonthTaskInfo": {"TaskTarget": {"Active": 200, "AwardRecord": [50]}}}})");
  visit({
      {"qnSeasonGiftWnd", [] { showSeasonGiftWnd(); }},
      {"qnSeasonWnd", [] { showSeasonWnd(); }},
      {"qnSeasonWnd tasks", [] { showSeasonWnd(ESeasonTab::Task); }},
      {"qnSeasonWnd shop", [] { showSeasonWnd(ESeasonTab::Shop); }},
      {"qnSeasonScoreWnd", [] { execLink("season_score"); }},
      {"qnBarWnd season", [] { showBarWnd(EBarTab::Season); }},
      {"qnBarPoolWnd season", [] { showBarPoolWnd(EBarTab::Season); }},
  });
  // The heroes of June have the longest names.
  change(R"({"data": {"SeasonInfo": {"SeasonHero": [{"DrawType": 1, "Id": 6}]}}})");
  // Needs a visit of its own, since the season hero is changed after the screens above.
  visit({{"qnSeasonWnd June", [] { showSeasonWnd(); }}});
}

TEST_F(Tour, Newcomers) {
  // Two days in, the player is still within the first seven.
  passDays(2);
  const auto firstWeek = [this](const char* group) {
    showNoviceTask7Wnd();
    wait(0.1);
    tap(group);
  };
  visit({
      {"qnNoviceTask7Wnd", [&] { firstWeek("group1"); }},
      {"qnNoviceTask7Wnd deal", [&] { firstWeek("group3"); }},
      {"qnNoviceRechargeWnd", [] { showNoviceRechargeWnd(); }},
      {"qnLoginAwardWnd", showLoginAwardWnd},
  });
  // Seven more days make nine, past the first week, so the later task and login windows are shown
  // next.
  passDays(7);
  // The days recorded run from 11 to 30 with gaps between them.
  change(R"({"data": {"ActivityInfo": {"NoviceLogin": {"DayList": [{"Day": 11}, {"Day": 13}, {"Day": 15}, {"Day": 20},
                                                                   {"Day": 25}, {"Day": 30}]}}}})");
  visit({{"qnNoviceTask14Wnd", showNoviceTask14Wnd}, {"qnLoginAwardWnd later", showLoginAwardWnd}});
}
