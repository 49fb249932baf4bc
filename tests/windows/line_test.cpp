// What the player pays, fights and claims, over a line as a phone has it: each is done once, and he sees what has
// become of it.
#include "drive/same_player.h"
#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/text.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/events/operate_events.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/games/fusion_board.h"
#include "gamecore/goals/task_handler.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/friends/screens.h"
#include "gamelogic/idle/screens.h"
#include "gamelogic/mail/screens.h"
#include "gamelogic/messages/ws_handler.h"
#include "gamelogic/tavern/screens.h"
#include "in_contest.h"
#include "practice/social/mail.h"

namespace {
struct OverTheLine : InContest {
  // The first requests of that name meet these fates, later ones the other. All others arrive.
  void befall(std::string_view request, std::deque<Fate> fates, Fate then = Fate::Arrives) {
    line().fateOf = [=](std::string_view sent) mutable {
      if (sent != request || fates.empty()) return sent == request ? then : Fate::Arrives;
      const Fate fate = fates.front();
      fates.pop_front();
      return fate;
    };
  }

  // He sees nothing happen, and touches on. Where he reads that there is no line, he tries again.
  void touchImpatiently(const std::string& control) {
    const Vec2 at = middleOf(control);
    tap(control);
    for (int touches = 0; touches < 600 && !(stage().isTouchEnabled() && g_IsOnline()); ++touches) {
      if (isShown("qnWsConnectWait"))
        tap("btnSure");
      else
        touchAt(at);
      wait(0.3);
    }
  }

  void openMail() {
    driver.world().transact([&] {
      sendMail(driver.world(), driver.player().id(),
               {3, {"12"}, {{EResourceType::Money, EMoneyType::Diamond, 77}}, true, ""});
    });
    follow("mail", "qnMailWnd");
    press("btnMail");
  }
  void openChest() {
    change(R"({"data": {"DailyTaskInfo": {"TaskTarget": {"Active": 35, "AwardRecord": []}}}})");
    press("tab5/button");
    press("tabDaily");
  }
  void openFight() {
    change(R"({"data": {"ArenaInfo": {"CombatCount": 0}}})");
    follow("arena", "qnArenaWnd");
    tap("item1/btnFight");
    until("qnEmbattleWnd");
    wait(2);
  }
};
}  // namespace

// What he has touched for happens once, and comes up once, before his eyes, whatever becomes of the answer.
TEST_F(OverTheLine, WhatCostsIsDoneOnceAndShownOnce) {
  const struct {
    const char* what;
    std::deque<Fate> fates;
    double delay;
    bool isTold = false;  // that there was no answer
    double breaksLast = 0;
  } moments[]{
      {"a word in the chat", {}, 0.8},
      {"a word in the chat, and a slow line", {}, 3},
      {"a break before the request arrives", {Fate::BreaksFirst}, 0.8},
      {"a break before the answer comes", {Fate::BreaksAfter}, 0.8},
      {"a break on a slow line", {Fate::BreaksAfter}, 3},
      {"a break of minutes", {Fate::BreaksAfter}, 0.8, false, 100},
      {"a line that dies silently", {Fate::DiesFirst}, 0.8, true},
      {"a line that dies silently again and again", {Fate::DiesAfter, Fate::DiesFirst, Fate::DiesAfter}, 3, true},
      {"a request that is lost", {Fate::Lost}, 0.8, true},
      {"an answer after its time", {Fate::Late}, 0.8, true}};
  const Player& player = driver.player();
  const auto has = [&player](int money) { return player.count({EResourceType::Money, money}); };
  const struct {
    const char* what;
    std::string_view request;
    std::function<void()> open;
    const char* button;
    const char* shows;  // the window that his touch leads to
    std::function<long long()> done;
    long long once;
  } deeds[]{
      {"ten draws", "GS_Bar_Draw_Req", [] { showBarWnd(EBarTab::Normal); }, "btnTen", "qnBarGetTenWnd",
       [&] { return has(EMoneyType::BarSoldier); }, -10},
      {"a mail", "GS_Mail_GetAward_Req", [this] { openMail(); }, "btnGet", "qnAwardWnd",
       [&] { return has(EMoneyType::Diamond); }, 77},
      {"a chest", "GS_DailyTask_TargetAward_Req", [this] { openChest(); }, "chest1/btnItem", "qnAwardWnd",
       [&] { return std::ssize(player.data.DailyTaskInfo->TaskTarget.AwardRecord); }, 1},
      {"a fight", "GS_Arena_FightStart_Req", [this] { openFight(); }, "btnFight", "mxCombatWnd",
       [&] { return player.data.ArenaInfo->CombatCount; }, 1},
      {"an order", "PS_Pay_CreateOrder_Req", [this] { follow("vip", "qnVipShopWnd"); }, "=$4.99", "qnMessageNewBoxWnd",
       [&] { return std::ssize(at(player.own.at("orders"), "list").get_array()); }, 1},
  };
  change(R"({"give": [[1, 13, 100]]})");
  for (const auto& moment : moments)
    for (const auto& deed : deeds) {
      SCOPED_TRACE(std::string(deed.what) + " and " + moment.what);
      if (g_CombatSystem->battle()) g_CombatSystem->finish();
      for (int shown = 0; shown < 3; ++shown) {  // what he has got comes up bit by bit
        closeAllBut("qnMainWnd");
        wait(0.5);
      }
      deed.open();
      const long long before = deed.done();
      int timesShown = 0;
      driver.onFrame = [&, was = false]() mutable {
        const bool isNow = isShown(deed.shows);
        timesShown += isNow && !std::exchange(was, isNow);
      };
      line().delay = moment.delay;
      line().breaksLast = moment.breaksLast;
      line().chats = true;
      befall(deed.request, moment.fates);
      touchImpatiently(deed.button);
      if (moment.isTold) { EXPECT_EQ(toast(), text(10663)); }
      line().delay = 0;
      wait(3);
      driver.onFrame = nullptr;
      EXPECT_EQ(deed.done() - before, deed.once);
      EXPECT_EQ(timesShown, 1);
      if (!g_CombatSystem->battle()) { EXPECT_EQ(differencesFrom(player), ""); }
    }
}

// Nobody waits for these, and no circle tells that they are lost.
TEST_F(OverTheLine, WhatGoesOutQuietlyArrivesThoughTheLineDies) {
  const struct {
    std::deque<Fate> fates;
    double seconds;
  } lines[]{{std::deque(10, Fate::BreaksFirst), 100},  // the proof is given up, and rests
            {{Fate::DiesFirst}, 25}};
  for (const auto& [fates, seconds] : lines) {
    follow("vip", "qnVipShopWnd");
    const long long diamonds = owned(EMoneyType::Diamond);
    befall("PS_Pay_VerifyOrder_Req", fates);
    press("=$4.99");
    agreeToPay();
    wait(seconds);
    EXPECT_GT(owned(EMoneyType::Diamond), diamonds);
    closeAllBut("qnMainWnd");
  }

  line().hasOwnFields = true;  // by the luck that it has dealt the server checks the moves
  g_SendRequest("GS_Operate_FusionData_Req", json::object());
  until("qnFusionEnterWnd");
  press("btnStart", 0.6);
  const auto move = [this] {
    const FusionBoard board(g_Self->kOperateHandler->fusionData);
    const auto pair = findIf(FusionBoard::spots(), [&](FusionSpot spot) {
      return board.areLinked(spot, {spot.x + 1, spot.y}) || board.areLinked(spot, {spot.x, spot.y + 1});
    });
    press("cell" + numText(pair->x) + numText(pair->y), 1.5);
  };
  befall("GS_Operate_FusionUpdate_Req", {Fate::DiesFirst});
  for (int round = 0; round < 3; ++round) {
    move();
    play("key back\nwait 20\ntap btnContinue\nwait 0.6");
  }
  play("key back\nwait 1");
  const FusionScores &shown = operateInfo().FusionInfo->FusionBase,
                     &kept = driver.player().data.OperateInfo->FusionInfo->FusionBase;
  EXPECT_GT(shown.Score, 0);
  EXPECT_EQ(shown.Score, kept.Score);
}

// Otherwise only killing the game would help, or not even that: the proof of a payment is told again after each start.
TEST_F(OverTheLine, WhatBreaksTheLineEachTimeIsGivenUp) {
  const struct {
    std::string_view request;
    std::function<void()> act;
    const char* then;  // the window where he can go on
    Fate fate = Fate::BreaksFirst;
  } cases[]{
      {"GS_Friends_ApplyList_Req", [this] { line().breakFor(0); }, "qnMainWnd",
       Fate::Lost},  // a server may leave it out
      {"GS_Mail_GetList_Req", [this] { line().breakFor(0); }, "qnMainWnd"},
      {"PS_Pay_VerifyOrder_Req",
       [this] {
         follow("vip", "qnVipShopWnd");
         press("=$4.99");
         agreeToPay();
       },
       "qnVipShopWnd"},
      {"GS_Arena_FightResult_Req",
       [this] {
         openFight();
         tap("btnFight");
         decide(true);
       },
       "qnMessageBoxWnd"},
      {"GS_Bar_Draw_Req",
       [this] {
         showBarWnd(EBarTab::Normal);
         press("btnTen");
       },
       "qnBarWnd"},
  };
  change(R"({"give": [[1, 13, 100]]})");
  for (const auto& [request, act, then, fate] : cases) {
    SCOPED_TRACE(request);
    if (g_CombatSystem->battle()) g_CombatSystem->finish();
    closeAllBut("qnMainWnd");
    befall(request, {}, fate);
    act();
    wait(100);  // what went out quietly is tried once more after a minute
    log.lines.clear();
    wait(30);
    EXPECT_LE(timesSent("GL_Game_Login_Req"), 1) << "something else has rested";
    EXPECT_EQ(top(), then);
    EXPECT_TRUE(stage().isTouchEnabled());
  }
  line().fateOf = [](std::string_view) { return Fate::Arrives; };
  press("btnTen", 1);  // he may always try again after a while
  EXPECT_EQ(top(), "qnBarGetTenWnd");
}

// A server may take its time over it. Nobody can tell this from a bad line, so it takes minutes.
TEST_F(OverTheLine, WhatBreaksTheLineAfterAWhileIsGivenUpToo) {
  change(R"({"give": [[1, 13, 100]]})");
  showBarWnd(EBarTab::Normal);
  line().fateOf = [this](std::string_view request) {
    if (request != "GS_Bar_Draw_Req") return Fate::Arrives;
    stage().overlay().run(sequence({delay(3), call([this] { line().breakFor(0); })}));
    return Fate::Lost;
  };
  press("btnTen", 300);
  log.lines.clear();
  wait(30);
  EXPECT_FALSE(hasSent("GS_Bar_Draw_Req"));
  EXPECT_TRUE(stage().isTouchEnabled());
}

// In a train each line breaks before the answer comes, though the server has done at once what he asked for.
TEST_F(OverTheLine, WhoIsOnATrainPaysOnceAndKeepsHisVictory) {
  const auto ride = [this] {
    line().delay = 5;
    driver.onFrame = [this, breaks = 5, since = os_timenow()]() mutable {
      if (!g_WsMsgHandler->isLetIn()) since = os_timenow();
      if (breaks == 0 || os_timenow() - since < 4) return;
      --breaks;
      line().breakFor(0);
    };
  };
  change(R"({"give": [[1, 13, 100]]})");
  const long long before = owned(EMoneyType::BarSoldier);
  showBarWnd(EBarTab::Normal);
  wait(1);
  ride();
  touchImpatiently("btnTen");
  EXPECT_EQ(top(), "qnBarGetTenWnd");
  EXPECT_EQ(owned(EMoneyType::BarSoldier), before - 10);

  driver.onFrame = nullptr;
  line().delay = 0;
  closeAllBut("qnMainWnd");
  openFight();
  tap("btnFight");
  decide(true);
  ride();
  wait(120);
  EXPECT_TRUE(isShown("qnBalanceWinWnd"));
}

// With nothing to deliver, the call for what he has bought is answered as one for the shop.
TEST_F(OverTheLine, WhatIsAnsweredUnderAnotherNameBreaksNoLine) {
  g_SendRequest("GS_Pay_SuccessOrder_Req", json::object());
  for (int breaks = 0; breaks < 6; ++breaks) {
    wait(1);
    line().breakFor(0);
    wait(5);
  }
  follow("vip", "qnVipShopWnd");
  const long long diamonds = owned(EMoneyType::Diamond);
  press("=$4.99");
  agreeToPay();
  wait(5);
  EXPECT_GT(owned(EMoneyType::Diamond), diamonds);
}

// One that does twice what it is asked twice.
TEST_F(OverTheLine, AnotherServerIsNeverAskedAgain) {
  line().keepsAnswers = false;
  line().breakFor(0);
  wait(5);
  showBarWnd(EBarTab::Normal);
  change(R"({"give": [[1, 13, 100]]})");
  const long long before = owned(EMoneyType::BarSoldier);
  befall("GS_Bar_Draw_Req", {Fate::BreaksAfter});
  press("btnTen", 10);
  EXPECT_EQ(owned(EMoneyType::BarSoldier), before - 10);
  EXPECT_EQ(timesSent("GS_Bar_Draw_Req"), 1);
}

TEST_F(OverTheLine, AVictoryIsToldAnewWhenNobodyAnswers) {
  openFight();
  line().fateOf = [isDead = true](std::string_view request) mutable {
    isDead &= request != "GL_Game_Login_Req";
    return isDead && request == "GS_Arena_FightResult_Req" ? Fate::Lost : Fate::Arrives;
  };
  tap("btnFight");
  decide(true, "qnBalanceWinWnd");
}

// Each window is left open while the answer to its button is lost for good; then it must tell what it would if opened
// anew.
TEST_F(OverTheLine, NoWindowOffersWhatHasBeenTaken) {
  const struct {
    const char* window;
    void (*open)();
    const char* button;
    std::string_view request;
  } cases[]{
      {"qnForceTargetWnd", showForceTargetWnd, "btnGet", "GS_Force_TargetAward_Req"},
      {"qnForceLevelWnd", [] { showForceLevelWnd(2); }, "btnStarAward", "GS_Force_StarAward_Req"},
      {"qnMailWnd", showMailWnd, "btnTakeAll", "GS_Mail_GetAllAward_Req"},
  };
  const auto told = [](const char* window) {
    const std::string screen = dumpScreen();
    return screen.substr(screen.rfind(window));
  };
  for (const auto& [window, open, button, request] : cases) {
    closeAllBut("qnMainWnd");
    open();
    wait(1.5);  // until the fresh window's counters stand
    const std::string before = told(window);
    befall(request, {Fate::BreaksAfter}, Fate::Lost);
    touchImpatiently(button);
    wait(1.5);
    const std::string left = told(window);
    EXPECT_NE(left, before) << window;
    closeAllBut("qnMainWnd");
    open();
    wait(1.5);
    EXPECT_EQ(left, told(window));
  }
}

// A fight begins with a blow on the darkened map, which isn't seen in full light again before the opponents come, or it
// is sure that they won't.
TEST_F(OverTheLine, AMapStaysDarkUntilItsFightIsThere) {
  const struct {
    void (*open)();
    std::string_view request;
  } maps[]{{[] { showForceLevelWnd(24); }, "GS_Force_FightPreview_Req"},
           {[] { showIdleForceWnd(); }, "GS_Idle_FightPreview_Req"}};
  line().delay = 2;
  for (const auto& [open, request] : maps)
    for (const Fate fate : {Fate::Arrives, Fate::Refused}) {
      closeAllBut("qnMainWnd");
      open();
      wait(3);
      befall(request, {fate});
      tap("btnFight");
      wait(2.5);
      EXPECT_TRUE(sees("dark")) << request;
      wait(1.5);
      EXPECT_FALSE(sees("dark")) << request;
      EXPECT_EQ(isShown("qnEmbattleWnd"), fate == Fate::Arrives) << request;
    }
}

TEST_F(OverTheLine, NoWindowSaysNothingBeforeItKnows) {
  const struct {
    const char* window;
    void (*open)();
    const char* list;
  } cases[]{
      {"qnFriendWnd", [] { showFriendWnd(2); }, "page2/list"},
      {"qnHeroIntroduceWnd", [] { showHeroIntroduceWnd(2014, 3); }, "listComments"},
      {"qnArenaRecordWnd", showArenaRecordWnd, "list"},
  };
  for (const auto& [window, open, list] : cases) {
    closeAllBut("qnMainWnd");
    line().delay = 3;
    open();
    wait(2);
    EXPECT_FALSE(sees("lbNothing")) << window;
    wait(5);
    EXPECT_NE(control<ListView>(list).count() > 0, sees("lbNothing")) << window;
  }
}
