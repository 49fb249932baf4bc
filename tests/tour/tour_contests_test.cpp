/*
 * Walks through the arena, the island doors, the last stand and the grade race. Each test first
 * shapes the player's state, through change or by editing handlers and run data, and then visits a
 * list of windows. Small helper functions return the opener for a screen, so that one window can
 * be shown in several states. Result windows are opened after afterBattle has staged the end of a
 * fight. State set by one screen stays for the next, so the order of the lists matters.
 */
#include "battle_end.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/grade_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/bloody/msg_bloody.h"
#include "gamelogic/bloody/screens.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/doors/screens.h"
#include "gamelogic/grade/screens.h"
#include "practice/contests/bloody_run.h"
#include "tour.h"

namespace {
// Shared by the arena's records and the grade log as the opponent in each entry.
const RoleBaseInfo kRival{.RoleId = 77,
                          .RoleName = "Iron Wanderer",
                          .Level = 61,
                          .FV = 1420650,
                          .HeadId = 1001,
                          .StyleId = 1,
                          .ServerId = 10012};

// The battle's ground and heroes, without the window that would follow it.
void afterBattle(int combatType, bool won) {
  // The window destroyed is whichever is on top when endBattle returns, so nothing may open
  // between these two calls.
  endBattle(combatType, won);
  g_Windows.top()->freeDestroy();
}
}  // namespace

TEST_F(Tour, Arena) {
  mxArenaHandler& arena = *g_Self->kArenaHandler;
  // The window is opened and given 0.3 seconds first. Only then is the list replaced and the event
  // sent by hand, so that the open window hears of the new records.
  const auto records = [&] {
    showArenaRecordWnd();
    wait(0.3);
    const double now = serverTime();
    // The ages are in seconds: ten minutes, two and a half hours, and a little over a day. The
    // scores change by 320, -12 and 0, which covers a gain, a loss and no change.
    arena.RecordList = {{{}, kRival, now - 600, 1, 960, 320, EFightType::Fight},
                        {{}, kRival, now - 9000, 0, 1280, -12, EFightType::Defend},
                        {{}, kRival, now - 100000, 1, 1268, 0, EFightType::Defend}};
    g_GameEventMgr.sendEvent(Event_GS_Arena_RecordList_Ack);
  };
  const auto showBest = [] {
    const std::vector<Award> awards{{EResourceType::Money, EMoneyType::Arena, 20},
                                    {EResourceType::Money, EMoneyType::Diamond, 128}};
    showArenaHistoryBestWnd(1280, g_GameData->ArenaInfo->BestRank, awards);
  };
  visit({
      {"qnArenaWnd", [] { execLink("arena"); }},
      {"qnArenaListWnd", showArenaListWnd},
      {"qnArenaRecordWnd empty", showArenaRecordWnd},
      {"qnArenaRecordWnd", records},
      {"qnArenaRankAwardWnd", showArenaRankAwardWnd},
      {"qnArenaRankUpWnd", [] { showArenaRankUp(1280, g_GameData->ArenaInfo->Rank); }, {.seconds = 1}},
      {"qnArenaHistoryBestWnd", showBest, {.seconds = 1.6}},
  });
}

TEST_F(Tour, IslandDoors) {
  // Keeps only the pointer to the JSON text, so it must be given string literals or other text
  // that outlives the visit.
  const auto at = [this](const char* run) {
    return [this, run] {
      change(fillText(R"({"data": {"BgzInfo": %s}})", run));
      execLink("bgz");
    };
  };
  visit({
      {"qnBgzWnd chest", at(R"({"MapStep": 8, "MapBox": 1, "MapClue": [2, 1, 3, 3, 1, 2, 2, 1]})")},
      {"qnBgzWnd", at(R"({"Level": 2, "MapStep": 3, "MapBox": 0, "ClueCount": 1, "MapClue": [2, 1, 3, 0, 1, 0, 0, 0],
                          "MapRoad": [{"Road": 1, "State": 1}, {"Road": 2}, {"Road": 3}]})")},
      {"qnBgzXiansuoWnd", showBgzXiansuoWnd},
      {"qnBgzPreviewWnd", showBgzPreviewWnd},
      {"qnShowBgzPassWnd", showBgzPassWnd, {.seconds = 0.8}},
  });
}

TEST_F(Tour, LastStand) {
  g_Self->kSetHandler->BloodyFirstIn.set(false);
  change(R"({"data": {"BloodyBaseInfo": {"PassLevelId": 2, "PassAward": [1]}}})");
  // The level is started and given time for its reply before the run's state is replaced below.
  GS_Bloody_LevelStart_Req();
  wait(0.3);
  // Both teams are drawn from this one generator in turn, so swapping the two calls changes who is
  // in them.
  Random luck;
  auto& run = driver.player().state<BloodyRun>();
  run.team = boughtBloodyTeam(2400, luck);
  // Leaves the player's team one hero short of what was bought.
  run.team.HeroList.pop_back();
  run.enemies = boughtBloodyTeam(1500, luck);
  stockBloodyShop(run, 4);
  // The first good is a hero the team already has, and the second is locked, so the shop shows
  // both cases.
  run.shop.SlotList[0].Tid = run.team.HeroList[0].TemplateId;
  run.shop.SlotList[1].Lock = ETrueORFalse::True;
  // A copy, so the slot tapped on the board and the team in the info window stay the same even if
  // the run changes during the visit.
  const BloodyTeamInfo team = run.team;
  change(R"({"data": {"BloodyBaseInfo": {"WinCount": 4, "Shiel": 6, "ResetFood": 40}}})");
  g_Self->kBloodyHandler->SettleFood = 200;

  const auto board = [this](std::string control) {
    return [this, control] {
      showBloodyMainWnd();
      tap(control);
    };
  };
  // The number counts taps on btnRight, so rules(0) stays on the first page and rules(3) reaches
  // the fourth.
  const auto rules = [this](int turns) {
    return [this, turns] {
      showBloodyRuleWnd();
      for (int turn = 0; turn < turns; ++turn) tap("btnRight");
    };
  };
  // Takes a plain function pointer, which a lambda without captures converts to. The balance
  // window is wrapped in one because its function has a parameter with a default value.
  const auto over = [](bool won, void (*show)()) {
    return [won, show] {
      afterBattle(COMBAT_TYPE_BLOODY, won);
      show();
    };
  };
  visit({
      {"qnBloodyEnterWnd", [] { execLink("bloody"); }},
      {"qnBloodyMainWnd", board("own/slot" + numText(team.HeroList[1].Index) + "/btnHeroTouch")},
      {"qnBloodyMainWnd hero", board("good1/btnGood")},
      {"qnBloodyMainWnd ability", board("good6/btnGood")},
      {"qnBloodyConfirmWnd", showBloodyConfirmWnd},
      {"qnBloodyRuleWnd 1", rules(0)},
      {"qnBloodyRuleWnd 2", rules(1)},
      {"qnBloodyRuleWnd 3", rules(2)},
      {"qnBloodyRuleWnd 4", rules(3)},
      {"qnBloodyRankWnd", GS_Bloody_RankList_Req},
      {"qnBloodyRankAwardWnd", showBloodyRankAwardWnd},
      {"qnBloodyInfoWnd", [&] { showBloodyInfoWnd(team); }},
      {"qnBloodyWinWnd", over(true, showBloodyWinWnd)},
      {"qnBloodyLoseWnd", over(false, showBloodyLoseWnd)},
      {"qnBloodyBalanceWnd", over(true, [] { showBloodyBalanceWnd(); }), {.seconds = 2.2}},
      {"qnBloodyBalanceWnd restart", [] { showBloodyBalanceWnd(true); }, {.seconds = 2.2}},
      {"qnBloodyEffectWnd", showBloodyEffectWnd, {.seconds = 1.5}},
  });
}

TEST_F(Tour, GradeRace) {
  change(R"({"data": {"GradeRaceInfo": {
      "OpenInfo": {"Season": 3},
      "AchieveInfo": {"GradeId": 13, "Score": 650, "HistoryBest": 14, "FightCount": 24, "WinCount": 16},
      "SelfInfo": {"TargetAward": {"GradeId": 11},
                   "SeasonAward": {"GradeId": 14, "State": 2, "AwardList": [[1, 2, 400], [1, 42, 10]]}}}}})");
  // The race state stays in force after the window is shown. The buff and match windows listed
  // after the series therefore open while the race is Upgrading with two victories.
  const auto state = [this](int state, std::function<void()> show) {
    return [=, this] {
      change(fillText(R"({"data": {"GradeRaceInfo": {"FightInfo": {"RaceState": %d, "VictoryCount": 2,
                                                                   "UpgradeRecord": [1, 2, 1], "UpgradeBuffId": 7002}}}})",
                      state));
      show();
    };
  };
  // The result is stored after the battle has ended and before the window opens, so that the end
  // of the battle cannot replace it and the window finds it.
  const auto over = [](int combatType, bool won, GradeFightResult result) {
    return [=] {
      afterBattle(combatType, won);
      g_Self->kGradeHandler->resultFightInfo = result;
      won ? showGradeWin() : showGradeLose();
    };
  };
  // The first pair runs from the old grade to the new: 15 to 16, 6 to 5, and 13 to 13 for the
  // grade that is kept. Only the last fills the second pair, a score falling from 680 to 640. All
  // three must live until the visit is over, since the openers refer to them.
  const UpgradeInfo rise{{15, 16}, {}}, drop{{6, 5}, {}}, kept{{13, 13}, {680, 640}};
  // Entries differ only in their result; time and rival are fixed.
  const auto fought = [](int result) {
    return GradeLogEntry{1700000000, ResultInfo{{}, 0, result, {}, {{kRival, {}}}}};
  };
  visit({
      {"qnGradeWnd", state(EGradeRaceState::Grade, showGradeWnd)},
      {"qnGradeMatchWnd list", [] { showGradeMatchWnd(EGradeFightType::Select); }},
      {"qnGradeWnd series", state(EGradeRaceState::Upgrading, showGradeWnd)},
      {"qnGradeBuffWnd", showGradeBuffWnd},
      {"qnGradeMatchWnd", [] { showGradeMatchWnd(EGradeFightType::Upgrade); }, {.seconds = 0.7}},
      {"qnGradeMatchWnd search", [] { showGradeMatchWnd(EGradeFightType::Random); }},
      {"qnGradeWinWnd", over(COMBAT_TYPE_GRADERACESELECT, true, {{630, 650}, {2, 3}})},
      {"qnGradeWinWnd series", over(COMBAT_TYPE_GRADERACEUPGRADE, true, {})},
      {"qnGradeLoseWnd", over(COMBAT_TYPE_GRADERACESELECT, false, {{652, 650}, {2, 0}})},
      {"qnGradeLoseWnd saved", over(COMBAT_TYPE_GRADERACESELECT, false, {{650, 650}, {2, 2}, 1})},
      {"qnGradeLoseWnd kept", [&] { showGradeLose(&kept); }},
      {"qnGradeChangeWnd", [&] { showGradeChangeWnd(rise); }, {.seconds = 4.6}},
      {"qnGradeChangeBigWnd", [&] { showGradeChangeBigWnd(drop); }},
      {"qnGradeFirstWnd", showGradeFirstWnd, {.seconds = 2.6}},
      {"qnGradeSubjectWnd", showGradeSubjectWnd},
      {"qnGradeLogWnd",
       [&] {
         showGradeLogWnd({fought(1), fought(0), fought(3)});
       }},
      {"qnGradeAwardWnd", showGradeAwardWnd},
      {"qnGradeHistoryWnd", showGradeHistoryWnd},
      {"qnGradeFormationWnd", showGradeFormationWnd},
  });
}
