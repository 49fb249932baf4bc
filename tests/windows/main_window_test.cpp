// The hub: who the player is, which tabs he may turn to, what waits for him, and the functions that open.
#include "engine/list_view.h"
#include "gamebase/text.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/player_key.h"
#include "gamecore/rule_types.h"
#include "gamecore/social/rank_handler.h"
#include "gamelogic/main/new_functions.h"
#include "gamelogic/main/screens.h"
#include "in_game.h"

namespace {
class MainWindow : public InGame {
 protected:
  static bool isSelected(const std::string& tab) { return control<Button>(tab + "/button").isSelected(); }
  // Hiding every window first makes showMain() a fresh showing of the hub, so that what a test has
  // just changed in the player's data is looked at anew.
  static void comeHome() {
    g_MainScene->hideAllWnd();
    showMain();
  }
  void setLevel(int level) { change(R"({"data": {"RoleBaseInfo": {"Level": )" + numText(level) + "}}}"); }

  // The record is dereferenced without a look, so func must stand in the unlock table.
  static const FunctionRow& row(int func) { return *mxFunctionUnlockTable.getRecord(func); }
  // A touch that comes too early only hurries the announcement, so 2.1 seconds pass before anyone
  // may tap. The title wears the function's name in square brackets.
  void expectAnnounced(int func) {
    until("qnNewFuncWnd");
    wait(2.1);
    EXPECT_EQ(read("titles/lbName"), "[" + row(func).name.str() + "]");
  }
  // One tap is enough here because expectAnnounced() has waited. Calls in a row therefore also
  // prove the order in which the functions are announced.
  void take(int func) {
    expectAnnounced(func);
    tap("btnGet");
    wait(0.1);
    EXPECT_TRUE(g_Self->isFuncAwardGetted(func));
  }
  // An absence cannot be waited for, so six seconds are let pass and the look is taken once, at
  // their end.
  void expectNoAnnouncement() {
    wait(6);
    EXPECT_FALSE(isShown("qnNewFuncWnd"));
  }
};
}  // namespace

TEST_F(MainWindow, ABeginnerSeesLessAndALockedTabStaysShut) {
  enter();
  comeHome();
  EXPECT_FALSE(sees("nodeSet") || sees("moneyPanel"));
  tap("tab4/button");
  EXPECT_TRUE(isSelected("tab4"));
  // Still locked to him, so the selection must stay where the tap before has put it.
  tap("tab5/button");
  EXPECT_TRUE(isSelected("tab4"));

  change(R"({"passed": 20002, "data": {"RoleBaseInfo": {"RoleName": "Lu Xun"}}})");
  comeHome();
  EXPECT_EQ(read("nodeSet/lbName"), "Lu Xun");
  tap("tab5/button");
  EXPECT_TRUE(sees("moneyPanel") && !sees("nodeSet"));
}

TEST_F(MainWindow, IsDrawnInTheVeryFrameInWhichTheBackKeyUncoversIt) {
  enter(kVeteran);
  press("btnBar");
  until("qnBarWnd");
  wait(1);
  const mxBaseWnd& city = *g_Windows.findExistWin("qnMainWnd");
  // Unless the covered hub has stopped being drawn, the last expectation would prove nothing.
  ASSERT_FALSE(city.drawn);
  // From here it goes frame by frame and stops in the first one without the bar, so not even one
  // frame with an undrawn hub is let through.
  play("key back");
  while (isShown("qnBarWnd")) driver.frame();
  EXPECT_TRUE(city.drawn);
}

TEST_F(MainWindow, RenewsRankingsAndNoticesOnlyWhileItIsShown) {
  enter(kVeteran);
  play("until event Event_Update_Rank");
  EXPECT_GE(g_Self->kRankHandler->RankTopList.at(0).RankDetail.RoleBaseInfo.Level, g_Self->getLevel());
  log.lines.clear();
  g_MainScene->hideAllWnd();
  wait(20);
  showMain();
  // Twenty hidden seconds and 290 shown ones bring no request, although they make 310 together.
  // The twenty that follow under the finger do bring it, so hidden time does not count.
  wait(290);
  EXPECT_FALSE(hasSent("GS_Rank_Top_Req"));
  // The player's finger does not notice.
  const Vec2 tab = control("tab4/button").worldOf({40, 40});
  stage().touchDown(tab);
  wait(20);
  stage().touchUp(tab);
  EXPECT_TRUE(hasSent("GS_Rank_Top_Req"));
  EXPECT_TRUE(isSelected("tab4"));
}

TEST_F(MainWindow, WhatLevelsOpenIsAnnouncedInTurnAndOnce) {
  enter();
  setLevel(7);
  showMain(EMainTab::Hero);
  // The level-up window goes first and holds the announcement back until it is touched away.
  checkShowLevelUpWnd();
  wait(1);
  EXPECT_FALSE(isShown("qnNewFuncWnd"));
  tap("btnTouchTest");
  take(EFuncType::HeroStar);  // at once, wherever he is; the others wait at home
  expectNoAnnouncement();

  tap("tab1/button");
  until("qnNewFuncWnd");
  log.lines.clear();
  tap("btnGet");  // the first touch only hurries it
  EXPECT_FALSE(hasSent("GS_Func_UnlockAward_Req"));
  take(EFuncType::HeroSkill);
  take(EFuncType::DailyTask);
  expectNoAnnouncement();
  // It has been taken by now, so pushing it again must leave "0" under its key.
  g_NewFunctions.pushHomeFunShow(row(EFuncType::DailyTask));
  EXPECT_EQ(getConfigValue(playerKey("_newfun_", EFuncType::DailyTask)), "0");
}

TEST_F(MainWindow, AnnouncementsOutliveARestartAndNoneHoldsUpTheOthers) {
  enter();
  change(R"({"data": {"RoleBaseInfo": {"Level": 10}, "FuncAwardInfo": {"FuncList": [69]}}})");
  g_MainScene->hideAllWnd();
  // The secret book is not open at his level, and training is taken.
  for (const int func : {EFuncType::Miji, EFuncType::DailyTask, EFuncType::Friends, EFuncType::Train})
    g_NewFunctions.pushHomeFunShow(row(func));
  // A new object and no window left stand in for the restart: only what was stored elsewhere can
  // bring the announcements back.
  g_NewFunctions = {};
  g_Windows.freeAllExistWin();
  showMain();
  // Friends come first although the daily task was pushed before them.
  expectAnnounced(EFuncType::Friends);
  // Closing takes nothing and brings no other while he stays. Only turning away and home again
  // shows it once more.
  play("key back");
  expectNoAnnouncement();
  tap("tab4/button");
  tap("tab1/button");
  take(EFuncType::Friends);
  take(EFuncType::DailyTask);
}

TEST_F(MainWindow, APassedChapterIsAnnouncedAtHome) {
  enter();
  change(R"({"passed": 10006})");
  comeHome();
  take(EFuncType::Idle);
}

TEST_F(MainWindow, AnAwardThatWasClosedUnderwayWaitsAtHome) {
  enter();
  change(R"({"passed": 10006})");
  g_MainScene->hideAllWnd();
  showMain(EMainTab::Force);
  expectAnnounced(EFuncType::Idle);
  play("key back");
  tap("tab1/button");
  take(EFuncType::Idle);
}

TEST_F(MainWindow, TheListLeadsFromAwardToAwardAndStopsAtALevelAhead) {
  enter();
  setLevel(6);
  comeHome();
  tap("btnNewFunc/button");
  take(EFuncType::HeroSkill);
  wait(0.6);
  take(EFuncType::DailyTask);
  wait(0.6);
  expectAnnounced(EFuncType::HeroStar);
  // He is at level 6 and this one opens at 7, so the button below merely closes the window and
  // asks for no award.
  EXPECT_EQ(read("lbDesc"), text(11245, 7));
  log.lines.clear();
  tap("btnGet");
  EXPECT_FALSE(isShown("qnNewFuncWnd") || hasSent("GS_Func_UnlockAward_Req"));
  EXPECT_EQ(control<ListView>("list").count(), 10);
  EXPECT_EQ(read("list/lbName"), row(EFuncType::DailyTask).name.str());
}

TEST_F(MainWindow, RulesCloseAtATouchOutsideAndOnlyTheButtonSkips) {
  enter();
  showRuleWnd(RuleType_Subscribe);
  EXPECT_THAT(text(12014), testing::HasSubstr(read("lbRule")));
  EXPECT_FALSE(sees("links"));
  tap("view");
  EXPECT_TRUE(isShown("qnRuleCommonWnd"));
  touchAt({700, 1400});
  EXPECT_FALSE(isShown("qnRuleCommonWnd"));

  int skips = 0;
  // Both touches close the window, but only the second calls back, so the count ends at 1.
  for (const char* touch : {"key back", "tap btnCancel"}) {
    showSkipWnd([&] { ++skips; });
    play(touch);
    EXPECT_FALSE(isShown("qnSkipWnd"));
  }
  EXPECT_EQ(skips, 1);
}
