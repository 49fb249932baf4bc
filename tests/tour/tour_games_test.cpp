/*
 * Shows the small games and the events that fill a page of their own. Windows that open from a
 * server's reply are reached by sending the request, and others by a show function with the UUID
 * of a running event. Two screens are staged by writing the client's data directly: the merge
 * puzzle's board, and a limited hero event that borrows its base from another event.
 */
#include "events.h"
#include "gamecore/games/fusion_board.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/festivals/screens.h"
#include "gamelogic/mine/msg_endless_mine.h"
#include "gamelogic/minigames/screens.h"
#include "tour.h"

TEST_F(Tour, MergePuzzle) {
  const auto lateInAGame = [] {
    FusionBoard::Saved& board = g_Self->kOperateHandler->fusionData;
    // This is the handler's own saved board, so old pieces are cleared before the new ones go in,
    // and the window opens only once the board is complete.
    board.clear();
    for (const auto [x, y] : FusionBoard::spots()) {
      // Spreads levels 1 to 12 over the board by position, the same on each run. A spot at x 2, y
      // 1 gives 17 % 12 = 5 and so level 6.
      const int level = 1 + (x * 5 + y * 7) % 12;
      // Levels 11 and 12 get 6 as their last value and level 10 gets 5. Lower levels get 1 to 4,
      // alike for neighbours because x and y are halved first: x 2, y 1 gives 2.
      board.push_back({x, y, 0, level, level > 10 ? 6 : level == 10 ? 5 : 1 + (x / 2 + y / 2) % 4});
    }
    showFusionWnd();
  };
  visit({
      {"qnFusionEnterWnd", GS_Operate_FusionData_Req},
      {"qnFusionWnd", lateInAGame, {.seconds = 1}},
      {"qnFusionAwardWnd", showFusionAwardWnd},
      {"qnFusionRankWnd", GS_Operate_FusionFriendsRank_Req},
  });
}

TEST_F(Tour, EndlessMine) {
  const auto inTheMine = [this](const char* control) {
    return [=, this] {
      GS_EndlessMine_Data_Req(true);
      // The request is answered later, so the tap waits for the window by name rather than for a
      // fixed time.
      until("qnEndlessMineWnd");
      tap(control);
    };
  };
  change(R"({"give": [[2, 1000002, 64]]})");
  visit({
      {"qnEndlessMineWnd", inTheMine("toolBomb/btnSelect")},
      {"qnEndlessMineTargeWnd", inTheMine("btnTarget")},
      {"qnEndlessMineExchangeWnd", inTheMine("btnExchange")},
  });
}

TEST_F(Tour, ClawAndDraws) {
  startEvents(driver, {"LimitTimeCatcher", "PrayLantern", "LimitVipHero"});
  change(R"({"give": [[1, 52, 100]]})");
  // Read once the events are on; the openers below hold these strings by reference.
  const std::string lanterns = uuidOf(&OperateInfo::PrayLanternList), wheel = uuidOf(&OperateInfo::LimitVipHeroList);
  // Makes a real draw through the window's button and then plays the back key; the award window is
  // the screen named.
  const auto drawTen = [&] {
    showOperateVipHeroWnd(wheel);
    tap("drawTen/btnDraw");
    play("key back");
  };
  visit({
      {"qnTimeCatcherWnd", [] { showOperateTimeCatcherWnd(uuidOf(&OperateInfo::LimitTimeCatcherList)); }},
      {"qnTimeCatcherAwardWnd",
       [] {
         showTimeCatcherAwardWnd({{1, 2}, {3, 1}});
       }},
      {"qnOperateWnd_PrayLantern", [&] { showOperatePrayLanternWnd(lanterns); }},
      {"qnPrayLanternWnd", [&] { showPrayLanternWnd(lanterns); }},
      {"qnPrayLanternPreviewWnd", [&] { showPrayLanternPreviewWnd(lanterns); }},
      {"qnVipHeroWnd", [&] { showOperateVipHeroWnd(wheel); }},
      {"qnVipHeroAwardWnd", drawTen},
  });
}

TEST_F(Tour, EventsOfOnePage) {
  startEvents(driver, {"ScratchCard", "CipherBox", "BarrageCmd", "DailyActive", "DoubleDrop", "SuperCard"});
  fakeState();  // no event of heroes is on
  const auto featuring = [](int heroTid) {
    LimitTimeHero event;
    // Takes the base of the running super card event, so the made-up event has a valid UUID, and
    // the window is then opened by that same UUID. The super card event must therefore be on.
    event.BaseInfo = operateInfo().SuperCardList.at(0).BaseInfo;
    event.BaseData.HeroTid = heroTid;
    g_GameData.edit().OperateInfo.edit().LimitTimeHeroList = {event};
    showOperateLimitHeroWnd(event.BaseInfo.UUID);
  };
  visit({
      {"qnOperateWnd_Scratch", [] { showOperateScratchWnd(uuidOf(&OperateInfo::ScratchCardList)); }},
      {"qnOperate_CipherBox", [] { showOperateCipherBoxWnd(uuidOf(&OperateInfo::CipherBoxList)); }, {.seconds = 1}},
      // The wishes are in all languages, and fly out of the screen.
      {"qnOperateWnd_RedBag",
       [] { showOperateRedBagWnd(uuidOf(&OperateInfo::BarrageCmdList)); },
       {.seconds = 5, .passing = {"lbSlogan"}}},
      {"qnOperate_DailyActive", [] { showOperateDailyActiveWnd(uuidOf(&OperateInfo::DailyActiveList)); }},
      {"qnOperate_DoubleDrop", [] { showOperateDoubleDropWnd(uuidOf(&OperateInfo::DoubleDropList)); }, {.seconds = 1}},
      {"qnOperate_LimitTimeHero", [&] { featuring(2009); }, {.seconds = 1}},
      {"qnOperate_SuperCard", [] { showOperateSuperCardWnd(uuidOf(&OperateInfo::SuperCardList)); }, {.seconds = 1}},
  });
}
