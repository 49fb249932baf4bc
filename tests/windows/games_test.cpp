// The games of the live events, played by touch.
#include "engine/lists.h"
#include "events.h"
#include "gamebase/text.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/games/fusion_board.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/events/screens.h"
#include "gamelogic/festivals/screens.h"
#include "gamelogic/minigames/screens.h"
#include "in_game.h"
#include "practice/games/puzzle.h"
#include "practice/games/shaft.h"

// Plays the event games by touch against the practice server: puzzle, mine, claw, lanterns, wheel,
// cards, cipher and daily gifts. The open functions prepare the server's side first, then fetch or
// show it, so the window starts from known data. onServer() edits the server's player without
// handing the edit to the client; a test must fetch it or call change(), unless the two are meant
// to differ. Awards may be held back while a game plays its animation, so expectAllApplied()
// checks that they have all arrived in the end, even when a window is closed early.
class Games : public InGame {
 protected:
  Games() { enter(kVeteran); }

  // Walks the server's stacks of money, props, hero fragments and boxes and expects the same
  // counts on the client. Touch must be enabled as well, since a game that blocks it and ends
  // halfway would leave the player stuck.
  void expectAllApplied() {
    const GameData& kept = driver.player().data;
    // Naming the type of the first pair is enough for the compiler to build the rest from braces.
    // The pointers spare a copy of each list.
    for (const auto& [type, list] : {std::pair(EResourceType::Money, &kept.MoneyList),
                                     {EResourceType::Props, &kept.PropsList},
                                     {EResourceType::HeroFrag, &kept.HeroFragList},
                                     {EResourceType::Box, &kept.BoxList}})
      for (const ResourceStack& stack : *list) EXPECT_EQ(owned(type, stack.Id), stack.Count) << stack.Id;
    EXPECT_TRUE(stage().isTouchEnabled());
  }
  template <class Change>
  void onServer(Change change) {
    driver.world().transact([&] { change(driver.world().edit(driver.player().id())); });
  }
  // Pictures are taken only if SHOTS is set in the environment; an ordinary run writes none.
  void shot(const std::string& name) {
    if (std::getenv("SHOTS")) driver.shot("build/shots/games/" + name + ".png");
  }

  // ---- The puzzle
  static FusionBoard::Saved& savedBoard() { return g_Self->kOperateHandler->fusionData; }
  void openPuzzle() {
    line().hasOwnFields = true;  // by the luck that it has dealt this server checks the moves
    g_SendRequest("GS_Operate_FusionData_Req", json::object());
    until("qnFusionEnterWnd");
    wait(0.1);
  }

  // ---- The mine, all of one kind of ground
  void openMine(int plot, const std::vector<Award>& yield) {
    // The request that follows fetches the new shaft; without it the client would show the mine it
    // knew before.
    onServer([&](Player& player) { player.state<MineShaft>().open({{plot, 1, yield}}); });
    g_SendRequest("GS_Game_Data_Req", json::object());
    showOperateWnd();
    wait(0.2);
    tap(hubTabOf(driver, EOperateType::EndlessMine) + "/btnFrame");
    until("qnEndlessMineWnd");
    wait(0.1);
  }
  // Cells are 90 wide and high, and rows go downwards, so y is negative. Row 2, column 1 has its
  // middle at (135, -225) within the shaft.
  static Vec2 groundAt(int row, int column) {
    return g_Windows.findExistWin("qnEndlessMineWnd")->at("shaft").worldOf({90.f * column + 45, -90.f * row - 45});
  }
  // The usual wait lets the stroke finish. A short one returns while the tool is still at work,
  // for tests of haste or of leaving early.
  void strike(int row, int column, double thenWait = 1.6) {
    touchAt(groundAt(row, column));
    wait(thenWait);
  }

  // ---- The claw
  void openClaw() {
    startEvents(driver, {"LimitTimeCatcher"});
    showOperateTimeCatcherWnd(uuidOf(&OperateInfo::LimitTimeCatcherList));
    wait(0.1);
  }
  // When the nearest hero has so far to go to the claw.
  void dropClawAhead(float distance) {
    Node& wnd = *g_Windows.findExistWin("qnTimeCatcherWnd");
    driver.waitFor("a hero", [&] {
      // The doll has to be to the right of the claw, within 6 of the distance: for 70 that is
      // between 64 and 76. Hidden dolls do not count.
      return std::ranges::any_of(wnd.at("dolls").children(), [&](const Ref<Node>& doll) {
        return doll->visible && std::abs(doll->position.x - wnd.at("claw").position.x - distance) < 6;
      });
    });
    tap("btnBegin");
  }
};

TEST_F(Games, ThePuzzleIsPlayedLeftAndFoundAgain) {
  openPuzzle();
  EXPECT_FALSE(sees("btnContinue"));
  tap("btnStart");
  wait(0.6);
  // Each move leaves the puzzle and comes back through btnContinue, so the board is rebuilt from
  // its saved state again and again.
  for (int move = 0; move < 40; ++move) {
    play("key back");
    if (isShown("qnFusionWnd")) play("key back");  // the first has closed the offer to clear a field
    const FusionBoard board(savedBoard());
    // Looking right and down is enough: a pair linked to the left or above is found from its other
    // spot. The pair (1, 3) and (2, 3), for one, is found at (1, 3).
    const auto pair = findIf(FusionBoard::spots(), [&](FusionSpot spot) {
      return board.areLinked(spot, {spot.x + 1, spot.y}) || board.areLinked(spot, {spot.x, spot.y + 1});
    });
    // Continued before the loop can break, so the puzzle is open for the score below in either
    // case.
    tap("btnContinue");
    if (!pair) break;
    tap("cell" + numText(pair->x) + numText(pair->y));
    EXPECT_FALSE(isShown("qnMessageBoxWnd"));
  }
  wait(0.6);
  shot("puzzle");
  g_Windows.hide("qnMessageBoxWnd");
  const std::string score = read("lbScore");
  tap("btnClose");
  wait(0.2);
  EXPECT_EQ(read("lbActScore"), read("lbHistory"));

  const long long gold = owned(EMoneyType::Gold);
  press("btnAward");
  press("listTargets/btnClaim");
  EXPECT_EQ(owned(EMoneyType::Gold), gold + 20'000);
  closeAllBut("qnFusionEnterWnd");

  // Takes the board and leaves the client's copy empty, so what openPuzzle() brings back can come
  // only from the server.
  const FusionBoard::Saved left = std::exchange(savedBoard(), {});  // as after a restart
  openPuzzle();
  EXPECT_EQ(savedBoard(), left);
  tap("btnContinue");
  wait(0.6);
  EXPECT_EQ(read("lbScore"), score);
}

TEST_F(Games, ThePuzzleEndsWhenNothingMergesAndNoChargeIsLeft) {
  openPuzzle();
  onServer([&](Player& player) {
    // Every spot gets the same piece, of a kind that no longer merges, and Clean leaves one charge
    // to clear a field.
    for (const auto [x, y] : FusionBoard::spots()) player.state<PuzzleGame>().board.push_back({x, y, 1780, 11, 6});
    FusionScores& scores = player.data.OperateInfo.edit().FusionInfo.edit().FusionBase;
    scores.BestScore = 750'000;
    scores.Clean = 1;
  });
  // Without this the client would keep the board of the first opening. The second opening fetches
  // the full one.
  savedBoard().clear();
  openPuzzle();
  tap("btnContinue");
  until("qnMessageBoxWnd");
  tap("btnOk");
  // Clearing this field spends the only charge. Still nothing merges, so the next window is the
  // end of the game, not another offer.
  tap("cell33");
  tap("btnOk");
  until("qnMessageNewBoxWnd");
  tap("btnRed");
  wait(0.2);
  EXPECT_TRUE(sees("btnStart"));
  EXPECT_EQ(read("lbActScore"), "750,000");
  play("tap btnStart\nwait 1\ntap btnClose\nwait 0.2");
  EXPECT_TRUE(sees("btnAward/point")) << "the awards still wait while he plays again";

  const long long gold = owned(EResourceType::Money, EMoneyType::Gold);
  tap("btnAward");
  wait(0.3);
  tap("btnClaim");
  wait(0.2);
  EXPECT_EQ(owned(EResourceType::Money, EMoneyType::Gold), gold + 20'000);
}

TEST_F(Games, AWrongCipherIsToldAndBringsItsAward) {
  startEvents(driver, {"CipherBox"});
  onServer([](Player& player) {
    // The wheels start at 1111, so 1112 is a wrong guess by one digit. A wrong guess still earns
    // 10,000 gold.
    Json& codes = player.own["cipherCodes"].get_object()["ofEvent"].get_object().begin()->value();
    codes = json::array{"1112"};
  });
  showOperateCipherBoxWnd(uuidOf(&OperateInfo::CipherBoxList));
  wait(0.5);
  const long long gold = owned(EResourceType::Money, EMoneyType::Gold);
  tap("btnCheck");
  wait(0.3);
  EXPECT_EQ(toast(), text(13040));
  EXPECT_EQ(owned(EResourceType::Money, EMoneyType::Gold), gold + 10'000);
  shot("cipher");
}

TEST_F(Games, TheMineIsDugWithAllThreeTools) {
  openMine(EEndlessMinePlotType::Copper, {{EResourceType::Props, kMineOre, 1}});
  // Row 2 cannot be reached while the ground above it is whole, so the stroke is refused.
  strike(2, 2, 0.1);
  EXPECT_EQ(toast(), text(11856));
  // Three strokes within 0.3 seconds must all be kept and carried out in turn: one ore from each
  // plot makes 3.
  for (int row = 0; row < 3; ++row) strike(row, 2, 0.1);  // quicker than the pickaxe swings
  wait(0.25);
  shot("mine_dig");
  wait(1);
  EXPECT_EQ(owned(EResourceType::Props, kMineOre), 3);

  tap("toolBomb/btnSelect");
  // The bomb is refused on ground that is still whole; (2, 2) below has been dug, and there it is
  // accepted.
  strike(3, 2, 0.1);
  EXPECT_EQ(toast(), text(11858));
  tap("toolBomb/btnSelect");
  // Held down, the bomb shows its reach; it goes off when the touch ends. Ten more plots, one ore
  // each, make 13.
  stage().touchDown(groundAt(2, 2));
  wait(0.1);
  shot("mine_reach");
  stage().touchUp(groundAt(2, 2));
  wait(1.6);
  EXPECT_EQ(owned(EResourceType::Props, kMineOre), 3 + 10);

  tap("toolDrill/btnSelect");
  strike(1, 1, 0.6);
  shot("mine_drill");
  wait(1.2);
  EXPECT_EQ(read("lbDepth"), "9");
  strike(8, 1, 0.1);
  tap("btnClose");  // in the middle of the stroke
  expectAllApplied();
  EXPECT_TRUE(isShown("qnOperateWnd"));

  openMine(EEndlessMinePlotType::Clod, {});
  tap("toolBomb/btnBuy");
  wait(0.2);
  EXPECT_EQ(read("toolBomb/lbCount"), "1");
  tap("btnExchange");
  wait(0.3);
  g_Self->kDataChange->update(
      parsed(R"({"DataChange": {"Props": {"Del": [1000002]}}})"));  // others keep it in the mine
  EXPECT_EQ(owned(EResourceType::Props, kMineOre), 0);
  tap("btnGet#4");
  wait(0.3);
  // The client's stack is gone, yet the price must be shown as within reach, since the ore is
  // counted from the mine.
  EXPECT_EQ(control<Label>("price/judged").style().fill, FONT_COLOR_GREEN);
  tap("btnOk");
  wait(0.2);
  EXPECT_EQ(read("lbOre"), "1");
}

TEST_F(Games, TheClawMissesThenCatches) {
  openClaw();
  tap("btnBegin");
  EXPECT_EQ(toast(), text(11779));
  // Two coins, one for the miss and one for the catch.
  tap("btnCoin");
  tap("btnCoin");
  const Vec2 stick = middleOf("btnStick");
  stage().touchDown(stick);
  stage().touchMoved(stick + Vec2{-60, 0});
  // Two seconds to the left are more than enough to reach the edge, where the claw stops at 24.
  wait(2);
  stage().touchUp(stick);
  EXPECT_EQ(g_Windows.findExistWin("qnTimeCatcherWnd")->at("claw").position.x, 24);

  // A hero 235 away does not arrive in time, so the claw closes on nothing and no request is sent.
  dropClawAhead(235);
  wait(8);
  EXPECT_FALSE(hasSent("GS_Operate_LimitTimeCatcherGrab_Req"));
  stage().touchDown(stick);
  stage().touchMoved(stick + Vec2{60, 0});
  wait(1);
  stage().touchUp(stick);
  dropClawAhead(70);
  wait(1.2);
  shot("claw");
  const int hero = fromJson<int>(at(sent("GS_Operate_LimitTimeCatcherGrab_Req"), "HeroTid"));
  // Read after the request has gone out: the two fragments must still be held back here and appear
  // when the claw is done.
  const long long before = owned(EResourceType::HeroFrag, hero);
  wait(8);
  EXPECT_EQ(owned(EResourceType::HeroFrag, hero), before + 2);
  expectAllApplied();
}

TEST_F(Games, ARefusedGrabEndsAsAMiss) {
  fakeState();
  openClaw();
  tap("btnCoin");
  // The server takes the coin away behind the client's back, so the client grabs in good faith and
  // is refused. Touch must come back all the same.
  onServer([](Player& player) { player.data.OperateInfo.edit().LimitTimeCatcherList.at(0).CoinCount = 0; });
  dropClawAhead(70);
  wait(8);
  EXPECT_TRUE(hasSent("GS_Operate_LimitTimeCatcherGrab_Req"));
  expectAllApplied();
}

TEST_F(Games, LanternDrawsAreAppliedOnceHoweverTheyEnd) {
  startEvents(driver, {"PrayLantern"});
  change(R"({"give": [[1, 56, 20]]})");
  showOperatePrayLanternWnd(uuidOf(&OperateInfo::PrayLanternList));
  tap("btnOne");
  wait(0.3);
  tap("candidates/btnItem#2");
  tap("btnSelect");
  play("until closed qnPrayLanternWnd");
  tap("btnTen");
  EXPECT_EQ(owned(EResourceType::Money, EMoneyType::PrayLanternCoin), 20);
  // A second draw of ten, sent past the window while its own is still running. The awards of both
  // must be applied, each once.
  g_SendRequest("GS_Operate_PrayLanternDraw_Req",
                json::object{{"UUID", uuidOf(&OperateInfo::PrayLanternList)}, {"Count", 10}});
  until("qnAwardFoldWnd");
  wait(5);
  expectAllApplied();
  for (const char* awards : {"qnAwardFoldWnd", "qnAwardMuchWnd"}) g_Windows.hide(awards);
  wait(0.1);
  shot("lanterns");

  tap("btnOne");
  // All windows are hidden in the middle of a draw; its award may not be lost with them.
  g_MainScene->hideAllWnd();
  expectAllApplied();
  EXPECT_EQ(toJson(operateInfo().PrayLanternList), toJson(driver.player().data.OperateInfo->PrayLanternList));
}

TEST_F(Games, TheWheelGivesItsPrizesWhenItStopsOrIsLeft) {
  startEvents(driver, {"LimitVipHero"});
  showOperateVipHeroWnd(uuidOf(&OperateInfo::LimitVipHeroList));
  tap("drawTen/btnDraw");
  EXPECT_TRUE(isShown("qnItemBatchWnd"));
  play("key back");
  change(R"({"give": [[1, 52, 10]]})");
  // With luck at 99 the next draw brings a hero, so the card window is sure to come.
  onServer([](Player& player) { player.data.OperateInfo.edit().LimitVipHeroList.at(0).BaseData.Lucky = 99; });
  tap("drawOne/btnDraw");
  EXPECT_EQ(owned(EResourceType::Money, EMoneyType::LimitVipHero), 9);
  until("qnBarGetHeroCardWnd");
  // One key back for each card shown, up to 20, until the list of awards appears.
  for (int i = 0; i < 20 && !isShown("qnVipHeroAwardWnd"); ++i) play("wait 1\nkey back\nwait 0.1");
  ASSERT_TRUE(isShown("qnVipHeroAwardWnd"));
  expectAllApplied();

  tap("drawTen/btnDraw");
  wait(4);
  shot("wheel");
  // Leaving while the wheel turns must not skip the awards: all ten are listed and applied.
  tap("btnClose");
  EXPECT_TRUE(isShown("qnVipHeroAwardWnd"));
  EXPECT_TRUE(sees("awards/name#10"));
  expectAllApplied();
}

TEST_F(Games, CardsAreScratchedAndCoveredAgain) {
  startEvents(driver, {"ScratchCard"});
  onServer([](Player& player) {
    // Cards 1 to 3 count as scratched, and the 0s are still covered. The server's list is set
    // before the window opens.
    player.data.OperateInfo.edit().ScratchCardList.at(0).ScratchList = {1, 1, 1, 0, 0, 0, 0, 0, 0};
  });
  showOperateScratchWnd(uuidOf(&OperateInfo::ScratchCardList));
  tap("card5");
  wait(0.5);
  shot("scratch");
  EXPECT_TRUE(sees("card2/glow"));
  tap("btnClaim");
  tap("btnReset");
  tap("btnOk");
  wait(0.2);
  // Right after the first reset a second is answered with a toast alone.
  tap("btnReset");
  EXPECT_EQ(toast(), text(11759));
}

TEST_F(Games, DailyChancesAreTaken) {
  startEvents(driver, {"CipherBox", "BarrageCmd", "DailyActive"});
  showOperateCipherBoxWnd(uuidOf(&OperateInfo::CipherBoxList));
  tap("wheel2/btnDown");
  tap("wheel4/btnUp");
  tap("btnCheck");
  // Untouched wheels stay at 1. Wheel 2 goes down from 1 and comes round to 5, wheel 4 goes up to
  // 2: 1512.
  EXPECT_EQ(textOf(at(sent("GS_Operate_CipherBox_Req"), "Cipher")), "1512");
  EXPECT_EQ(read("btnCheck"), text(11142));

  const long long diamonds = owned(EResourceType::Money, EMoneyType::Diamond);
  showOperateRedBagWnd(uuidOf(&OperateInfo::BarrageCmdList));
  wait(0.3);
  Node& ownWish = g_Windows.top()->at("ownLine");
  // A refused wish has to vanish from the screen and must not use up one of the day's chances.
  line().fateOf = [](std::string_view) { return Fate::Refused; };
  tap("btnSend");
  wait(2);
  EXPECT_FALSE(ownWish.isShown()) << "the server has refused it";
  line().fateOf = [](std::string_view) { return Fate::Arrives; };
  for (int i = 0; i < 3; ++i) tap("btnSend");
  tap("btnSendMore");
  // Three wishes at 18 diamonds make 54. Neither the refused one nor btnSendMore adds to that.
  EXPECT_EQ(owned(EResourceType::Money, EMoneyType::Diamond), diamonds + 3 * 18);
  wait(2);
  EXPECT_EQ(textOf(ownWish), "恭喜发财，万事如意！");

  showOperateDailyActiveWnd(uuidOf(&OperateInfo::DailyActiveList));
  tap("btnGet");
  EXPECT_EQ(toast(), text(10527));
  onServer([](Player& player) { player.data.DailyTaskInfo.edit().TaskTarget.Active = 100; });
  change("{}");
  tap("btnGet");
  EXPECT_EQ(read("btnGet"), text(10213));
}

TEST_F(Games, TheSupremeCardIsBoughtAndClaimedForAWeek) {
  startEvents(driver, {"SuperCard"});
  showOperateSuperCardWnd(uuidOf(&OperateInfo::SuperCardList));
  EXPECT_EQ(read("btnGet"), "$12.99");
  tap("btnGet");
  agreeToPay();
  wait(3);
  EXPECT_EQ(read("lbDays"), text(11728, 7));
  const long long diamonds = owned(EResourceType::Money, EMoneyType::Diamond);
  tap("btnGet");
  EXPECT_EQ(owned(EResourceType::Money, EMoneyType::Diamond), diamonds + 100 * g_Self->getVipLevel());
  EXPECT_EQ(read("lbDays"), text(11728, 6));
  // The window is open as the sale ends.
  passDays(5);
  EXPECT_TRUE(operateInfo().SuperCardList.empty());
  for (int day = 6; day <= 7; ++day, passDays(1)) {
    const long long before = owned(EResourceType::Money, EMoneyType::Diamond);
    tap("btnGet");
    EXPECT_EQ(owned(EResourceType::Money, EMoneyType::Diamond), before + 100 * g_Self->getVipLevel()) << day;
    // Days are counted by the calendar, not by claims: day 6 leaves 7 - 6 = 1, and day 7 shows the
    // closing text.
    EXPECT_EQ(read("lbDays"), day < 7 ? text(11728, 7 - day) : text(10021));
    closeAllBut("mxMainWnd");
    showOperateWnd();
    wait(0.2);
    // With the event gone from the list, the hub must still offer a tab for the card, or the last
    // days could not be claimed.
    const std::string tab = hubTabOf(driver, EOperateType::SuperCard);
    shot("supremeCard" + numText(day));
    press(tab + "/btnFrame");
  }
  // The loop passes a day after its last round too, so this is day 8 and the card has run out.
  EXPECT_EQ(driver.player().data.ActivityInfo->SuperCard->State, ECommonState::NO);
  tap("btnGet");
  EXPECT_EQ(toast(), text(10454));
}
