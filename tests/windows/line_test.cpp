// What the player pays, fights and claims, over a line as a phone has it: each is done once, and he sees what has
// become of it.
#include "drive/same_player.h"
#include "engine/list_view.h"
#include "gamebase/text.h"
#include "gamecore/goals/task_handler.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/friends/screens.h"
#include "gamelogic/mail/screens.h"
#include "gamelogic/tavern/screens.h"
#include "in_contest.h"
#include "practice/social/mail.h"

namespace {
struct OverTheLine : InContest {
  // The first request of that name meets the fate, all others arrive. Counts those that the server has got.
  void befall(std::string_view request, Fate fate) {
    reached = 0;
    line().fateOf = [this, request, fate](std::string_view sent) mutable {
      if (sent != request) return Fate::Arrives;
      const Fate met = std::exchange(fate, Fate::Arrives);
      reached += met != Fate::Lost && met != Fate::BreaksFirst;
      return met;
    };
  }
  int reached = 0;

  // He sees nothing happen, and touches on.
  void touchImpatiently(const std::string& control) {
    const Vec2 at = middleOf(control);
    tap(control);
    for (int touches = 0; touches < 200 && !(stage().isTouchEnabled() && g_IsOnline()); ++touches) {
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

TEST_F(OverTheLine, WhatCostsIsDoneOnce) {
  const struct {
    const char* what;
    Fate fate;
    double delay;
    bool isTold;    // that there was no answer
    bool isUnseen;  // the server has done it, and the answer is lost
  } moments[]{{"a word in the chat", Fate::Arrives, 2, false, false},
              {"a break before the request arrives", Fate::BreaksFirst, 0, false, false},
              {"a break before the answer comes", Fate::BreaksAfter, 0, false, true},
              {"no answer at all", Fate::Lost, 0, true, false},
              {"an answer after its time", Fate::Late, 0, true, true}};
  const struct {
    const char* what;
    std::string_view request;
    std::function<void()> open;
    const char* button;
    std::function<long long()> seen;  // changes when it is done
    bool begins = false;              // its answer leads on: who has not seen that asks again
  } deeds[]{
      {"ten draws", "GS_Bar_Draw_Req", [] { showBarWnd(EBarTab::Normal); }, "btnTen",
       [] { return owned(EMoneyType::BarSoldier); }},
      {"a mail", "GS_Mail_GetAward_Req", [this] { openMail(); }, "btnGet", [] { return sees("btnGet"); }},
      {"a chest", "GS_DailyTask_TargetAward_Req", [this] { openChest(); }, "chest1/btnItem",
       [] { return std::ssize(g_GameData->DailyTaskInfo->TaskTarget.AwardRecord); }},
      {"a fight", "GS_Arena_FightStart_Req", [this] { openFight(); }, "btnFight",
       [] { return g_CombatSystem->isBattleOn(); }, true},
      {"an order", "PS_Pay_CreateOrder_Req", [this] { follow("vip", "qnVipShopWnd"); }, "=$4.99",
       [] { return isShown("qnMessageNewBoxWnd"); }, true},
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
      const long long before = deed.seen();
      line().delay = moment.delay;
      line().chats = true;
      befall(deed.request, moment.fate);
      touchImpatiently(deed.button);
      if (moment.isTold) { EXPECT_EQ(toast(), text(10663)); }
      line().delay = 0;
      wait(3);
      if (deed.seen() == before) touchImpatiently(deed.button);
      wait(0.5);
      EXPECT_NE(deed.seen(), before);
      EXPECT_EQ(reached, 1 + (deed.begins && moment.isUnseen));
      if (!deed.begins) { EXPECT_EQ(differencesFrom(driver.player()), ""); }
    }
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

// Each window is left open while the answer to its button is lost; then it must tell what it would if opened anew.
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
    befall(request, Fate::BreaksAfter);
    touchImpatiently(button);
    wait(1.5);
    EXPECT_EQ(reached, 1) << window;
    const std::string left = told(window);
    EXPECT_NE(left, before) << window;
    closeAllBut("qnMainWnd");
    open();
    wait(1.5);
    EXPECT_EQ(left, told(window));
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
