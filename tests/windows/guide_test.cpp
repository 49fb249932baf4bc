/*
 * Plays the tutorial from the first stage to the last, and the short tours that introduce single
 * modes later on. The driver follows the hand wherever it points, while the tests disturb it with
 * restarts, refused requests, lost lines, stray touches and windows that come between. After each
 * disturbance the player has to get on with the tutorial or be let go, never left before a locked
 * screen. The guided stages end with 10006, and 20001 comes next, which is how the tests tell that
 * it is finished. Battles, windows and the guide have to be cleared in that order before a new
 * start.
 */
#include "gamelogic/guide/guide.h"

#include "gamebase/text.h"
#include "gamecore/combat_system.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/guide/hand.h"
#include "gamelogic/guide/screens.h"
#include "gamelogic/login/screens.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/messages/ws_handler.h"
#include "gamelogic/notices/screens.h"
#include "gamelogic/tavern/screens.h"
#include "in_game.h"

namespace {
class Guide : public InGame {
 protected:
  // As after a start of the client.
  void comeIn() {
    if (g_CombatSystem->battle()) g_CombatSystem->finish();
    // Destroyed first on purpose: a plain assignment would build the new guide while the old one
    // is still alive.
    guide = nullptr;
    g_MainScene->hideAllWnd();
    guide = createGuide();
    showFirstScreen();
  }
  // False when the tutorial has left him alone for a long while.
  bool step(int patience = 600) {
    // Counts only rounds in which there was nothing to follow, and returns at the first deed. So
    // patience limits a single wait and not the whole tutorial.
    for (int idle = 0; idle < patience && g_Guide->isGuiding(); ++idle)
      if (driver.followOnce()) return true;
    return false;
  }
  static int reachedStage() { return g_Self->kForceHandler->getCurForceLevelId().level; }
  static bool isFree() { return stage().isTouchEnabled() && !isShown("qnGuideWnd") && !isShown("qnGuideTipWnd"); }

  // Every request of the tutorial fails at its first try in each stage.
  void playThroughFailures(Fate fate) {
    enter();
    std::set<std::pair<std::string, int>> failed;
    // emplace succeeds once for each pair of request and stage. The start of a fight in 10003, for
    // example, fails the first time and arrives the second, and fails once more in the next stage.
    line().fateOf = [&](std::string_view request) {
      const bool isGuided = request == "GS_Force_FightPreview_Req" || request == "GS_Force_FightStart_Req" ||
                            request == "GS_Bar_Draw_Req" || request == "GS_Hero_LevelUpgrade_Req";
      return isGuided && failed.emplace(request, g_Guide->guidedStage()).second ? fate : Fate::Arrives;
    };
    // Each round is a new start of the client after a failure. The bound of 20 turns an endless
    // circle of failures into a failed test.
    for (int starts = 0; reachedStage() <= 10006; ++starts) {
      ASSERT_LT(starts, 20) << "stage " << reachedStage();
      // The failure may have cut the line, and a start without a connection would test something
      // else.
      driver.waitFor("the connection", [] { return g_WsMsgHandler->isConnected() && stage().isTouchEnabled(); });
      comeIn();
      for (int steps = 0; step(200); ++steps) ASSERT_LT(steps, 200) << dumpScreen();
      // The heart of the test: when the tutorial stops following, the screen has to take touches
      // again.
      driver.waitFor("a free screen", isFree);
    }
    // Fewer would mean that some request never failed and its recovery was not tried.
    EXPECT_EQ(failed.size(), 14);
    // The function above holds references to locals of this method, so it must not outlive the
    // call.
    line().fateOf = [](std::string_view) { return Fate::Arrives; };
  }

  std::unique_ptr<mxGuide> guide;
};
}  // namespace

TEST_F(Guide, LeadsThroughSixStagesWhateverElseIsTouched) {
  enter();
  comeIn();
  std::set<std::string> seen;
  while (step()) {
    for (const auto& window : g_Windows.shown()) seen.insert(window->winName());
    // The back key after each step must not throw the tutorial off its course.
    play("key back\nwait 0.1");
    if (!isShown("qnGuideWnd")) continue;
    const size_t windows = g_Windows.shown().size();
    // A corner away from the hand: the touch may neither lift the shadow nor open or close a
    // window.
    touchAt({8, 1470});
    EXPECT_TRUE(sees("layerShadow"));
    EXPECT_EQ(g_Windows.shown().size(), windows);
  }
  EXPECT_FALSE(g_Guide->isGuiding());
  EXPECT_EQ(reachedStage(), 20001);
  for (const int hero : {4104, 2105, 2103}) EXPECT_GT(ownHero(hero)->HeroBaseInfo.Level, 1) << hero;
  EXPECT_THAT(seen, testing::IsSupersetOf({"qnCombatFocusWnd", "qnArmsRelationWnd"}));
}

TEST_F(Guide, GoesOnAfterARestartAtEveryStep) {
  enter();
  // Each restart goes one step further than the last: one step, then two, then three, until the
  // stage is beaten. Then the count begins anew, so that a restart falls behind each step of each
  // stage.
  for (int steps = 1, reached = reachedStage(); reachedStage() <= 10006; ++steps) {
    ASSERT_LT(steps, 60) << "stage " << reachedStage();
    comeIn();
    for (int done = 0; done < steps && reachedStage() == reached; ++done)
      ASSERT_TRUE(step() || reachedStage() > reached) << "stage " << reachedStage() << ", step " << done << "\n"
                                                      << dumpScreen();
    EXPECT_NE(toast(), getErrorCodeMap(30115)) << "a hero was to rise who can't";
    // exchange stores the new stage and hands back the old one, so this is true when the stage has
    // moved on. The loop's own increment makes the 0 a 1.
    if (std::exchange(reached, reachedStage()) != reachedStage()) steps = 0;
  }
}

TEST_F(Guide, LocksNothingWhenARequestIsRefused) { playThroughFailures(Fate::Refused); }
TEST_F(Guide, LocksNothingWhenTheConnectionBreaks) { playThroughFailures(Fate::BreaksFirst); }
TEST_F(Guide, LocksNothingWhenTheConnectionDies) { playThroughFailures(Fate::DiesFirst); }

TEST_F(Guide, ItsBattlesOutlastALostLine) {
  enter();
  comeIn();
  std::set<std::pair<int, bool>> broken;  // as it begins, and as it ends
  driver.onFrame = [&] {
    const Battle* const battle = g_CombatSystem->battle();
    if (!battle || !(battle->inFight() || battle->isFinished())) return;
    const int fought = g_CombatSystem->combatData.stage();
    // This runs in each frame, but each battle is cut only once at its beginning and once at its
    // end.
    if (!broken.emplace(fought, battle->isFinished()).second) return;
    // In odd stages the long break falls on the end of the battle and the short one on its
    // beginning; in even stages it is the other way round. So both lengths meet both moments.
    const bool isLong = battle->isFinished() == (fought % 2 == 1);
    line().breakFor(isLong ? 10 : 0.5);
    // After a short one it comes back, and dies before he is let in.
    line().fateOf = [dies = !isLong](std::string_view request) mutable {
      return request == "GL_Game_Login_Req" && std::exchange(dies, false) ? Fate::DiesFirst : Fate::Arrives;
    };
  };
  // While the client asks whether to connect again there is nothing to follow, so step() may give
  // up although the tutorial isn't over.
  while (step(2000) || isShown("qnWsConnectWait")) {
    if (isShown("qnWsConnectWait")) tap("btnSure");
    EXPECT_FALSE(isShown("qnMessageBoxWnd"));
  }
  // The callback refers to the local set and has to go before the test ends.
  driver.onFrame = nullptr;
  EXPECT_EQ(reachedStage(), 20001);
  // Six battles, each cut at two moments. Six starts on the next line mean that no stage had to be
  // fought twice.
  EXPECT_EQ(broken.size(), 12);
  EXPECT_EQ(timesSent("GS_Force_FightStart_Req"), 6) << "a victory was lost";
}

TEST_F(Guide, WaitsAfterALostBattleForTheSameStage) {
  enter();
  change(R"({"passed": 10005})");
  comeIn();
  driver.follow("mxCombatWnd");
  wait(3);
  // Enough damage to fell each of his heroes, so that the loss is certain.
  for (mxHero* hero : g_CombatSystem->battle()->left.heros) hero->addHp(nullptr, -1e9);
  driver.follow("qnBalanceLoseWnd");
  wait(2);
  EXPECT_TRUE(isFree());
  // After a loss the tutorial steps back, and only the retry takes it up again, in the same stage.
  EXPECT_FALSE(g_Guide->isGuiding());
  tap("btnRetry");
  until("qnGuideTipWnd");
  EXPECT_EQ(g_Guide->guidedStage(), 10006);
}

TEST_F(Guide, TellsWhoLiftsTheOtherHeroToFollowTheHand) {
  enter();
  change(R"({"heroes": [{"id": 2103, "level": 1}], "passed": 10002})");
  comeIn();
  while (!sees("dragHint")) ASSERT_TRUE(step());
  play("drag own/slot5/btnHeroTouch -90 90");
  EXPECT_EQ(toast(), text(12109));
}

TEST_F(Guide, LetsGoOfWhoCannotDrawTheThirdHero) {
  enter();
  // Without the free draw he can't get the hero that the hand points to, and the tutorial would
  // wait for ever.
  change(R"({"passed": 10003, "data": {"BarInfo": {"Normal": {"DailyFree": 0}}}})");
  comeIn();
  driver.follow("qnBarWnd");
  ASSERT_TRUE(step()) << dumpScreen();
  wait(8);
  EXPECT_TRUE(isFree());
  closeAllBut("qnMainWnd");
  // He goes on by himself: the stage can be opened and fought without the hand coming back.
  showForceLevelWnd(1);
  wait(1.5);
  tap("btnFight");
  until("qnEmbattleWnd");
  wait(0.5);
  EXPECT_FALSE(g_Guide->isGuiding());
  tap("btnFight");
  until("mxCombatWnd");
}

TEST_F(Guide, WhoDoesNotTakeTheOfferToSkipGoesOn) {
  enter();
  setConfigValue("set_skip_guide", 1);
  comeIn();
  // Closed without an answer, the offer counts as declined and the tutorial goes on. At the next
  // start it comes again, and this time it is accepted.
  g_Windows.hide("qnMessageNewBoxWnd");
  until("qnGuideTipWnd");
  comeIn();
  wait(0.5);
  tap("btnYellow");
  wait(0.5);
  EXPECT_FALSE(g_Guide->isGuiding());
  EXPECT_GT(reachedStage(), 10006);
}

TEST_F(Guide, ShowsEachModeOnceFromTheCity) {
  enter(kVeteran);
  fakeState();  // it leaves battles that nobody can leave
  guide = createGuide();
  // Each mode is paired with the last request of its tour, so finding that one proves that the
  // tour was followed to its end.
  for (const auto& [func, lastRequest] : {std::pair{EFuncType::ForceElite, "GS_ForceElite_FightStart_Req"},
                                          {EFuncType::Arena, "GS_Arena_FightStart_Req"},
                                          {EFuncType::Bgz, "GS_Bgz_FightPreview_Req"},
                                          {EFuncType::TrialRoundKill, "GS_Trial_FightPreview_Req"},
                                          {EFuncType::Pata, "GS_Pata_FightStart_Req"},
                                          {EFuncType::Idle, "GS_Idle_FastGain_Req"}}) {
    g_MainScene->hideAllWnd();
    showMain();
    driver.follow();
    wait(0.5);
    EXPECT_TRUE(hasSent(lastRequest)) << lastRequest << "\n" << dumpScreen();
    // A second entry has to be refused, because each tour is shown once.
    EXPECT_FALSE(g_Guide->execFirstEntry(func)) << lastRequest;
    // Some tours end inside a battle, which would keep the next one from beginning in the city.
    if (g_CombatSystem->battle()) g_CombatSystem->finish();
  }
  EXPECT_FALSE(sees("place1/next")) << "the idle road still shows the stage that has just been beaten as the next";
}

TEST_F(Guide, BeginsInsideAModeThatThePlayerFindsByHimself) {
  enter(kVeteran);
  guide = createGuide();
  execLink("pata");
  until("qnGuideTipWnd");
  EXPECT_EQ(read("lbDesc"), getConfigTable("guideTalk.desc.20042.1"));
}

TEST_F(Guide, WaitsUntilWhatComesByItselfHasBeenSeen) {
  enter(kVeteran);
  guide = createGuide();
  showSubjectWnd();
  // True means that the tour is accepted, not that it has begun: it holds back while other windows
  // are open.
  ASSERT_TRUE(g_Guide->execFirstEntry(EFuncType::ForceElite));
  showAwardWnd({diamonds(10)});
  wait(1);
  EXPECT_FALSE(isShown("qnGuideTalkWnd"));
  tap("btnKnow");
  until("qnGuideTalkWnd");
  EXPECT_FALSE(isShown("qnAwardWnd"));
}

TEST_F(Guide, ForbidsNothingWhileItWaitsForTheCity) {
  enter(kVeteran);
  guide = createGuide();
  showSubjectWnd();
  ASSERT_TRUE(g_Guide->execFirstEntry(EFuncType::ForceElite));
  wait(1);
  // While the tour waits, the back key still has to work. Closing the window clears the way to the
  // city, and the talk begins.
  g_Windows.clickBackSDK();
  EXPECT_FALSE(isShown("qnSubjectWnd"));
  until("qnGuideTalkWnd");
}

TEST_F(Guide, TheHandLeavesThePriceBelowAButtonToBeRead) {
  enter();
  showBarWnd();
  wait(1);
  const Rect button = placeOf(control("btnOne"));
  const Vec2 price = middleOf("free");
  // Turns the way from the fingertip to the price into the hand's own measures, where the hand
  // fills 90 to the right and 130 down. A price 20 right and 50 below the tip is covered at scale
  // 1; mirrored, with x at -1, it lies at -20 and is free.
  const auto covers = [price](const HandPose& hand) {
    const Vec2 way = price - hand.tip;
    return Rect{0, -130, 90, 130}.contains({way.x * hand.scale.x, way.y * hand.scale.y});
  };
  // Shows first that a hand placed plainly at the button's lower edge would hide the price;
  // otherwise the next check would prove nothing.
  ASSERT_TRUE(covers({.tip = {button.center().x, button.y}}));
  EXPECT_FALSE(covers(poseHand(button)));
}

TEST_F(Guide, AllOfTheControlUnderTheFingerCanBePressedAndNothingElse) {
  enter();
  int pressed = 0;
  showGuideWnd({60, 250, 600, 100}, [&] { ++pressed; });
  wait(0.1);
  // The control spans 60 to 660 and 250 to 350 around its middle at 360, 300. A step of 320 or 60
  // lands just outside, while 290 and 40 stay just inside, near the corners.
  for (const Vec2 aside : {Vec2{320, 0}, {-320, 0}, {0, 60}, {0, -60}}) {
    touchAt(Vec2{360, 300} + aside);
    EXPECT_EQ(pressed, 0) << aside.x << " " << aside.y;
  }
  for (const Vec2 within : {Vec2{290, 40}, {-290, 40}, {-290, -40}, {290, -40}}) touchAt(Vec2{360, 300} + within);
  EXPECT_EQ(pressed, 4);
}

TEST_F(Guide, ATipTakesNoTapBeforeItsFirstRow) {
  enter();
  showGuideTipWnd(Vec2{360, 300}, 2001);
  // Touched at once, before any row has appeared. The tap must not be saved up and skip the first
  // row.
  tap("btnTouchTest");
  wait(0.7);
  EXPECT_EQ(read("lbDesc"), getConfigTable("guideTalk.desc.2001.1"));
}

TEST_F(Guide, TheStoryIsTypedInWholeLettersAndEndsWhereHeIsNamed) {
  enter();
  setLanguageConfig(ELanguageType::fr);
  showGuideLabelWnd();
  wait(23.5);
  for (int frame = 0; frame < 280; ++frame, driver.frame()) {
    const std::string line = g_Windows.top()->at<Label>("line3").text();
    // In UTF-8 0xc3 is the first of the two bytes of letters such as é. A line ending on it would
    // have been cut in the middle of a letter, which French text brings to light.
    ASSERT_FALSE(line.ends_with('\xc3')) << line;
  }
  EXPECT_EQ(read("line3"), getLayoutTextTable("喂，醒醒，该你上场了！"));
  until("qnRoleCreateWnd");
}
