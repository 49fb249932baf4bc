// What fingers do in the running game, as the system tells of them, with many frames a second and with few.
#include <SDL.h>

#include "battle_end.h"
#include "engine/app.h"
#include "engine/canvas.h"
#include "engine/random.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild_activities/screens.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/idle/screens.h"
#include "gamelogic/tavern/screens.h"
#include "in_game.h"
#include "practice/owned.h"

namespace {
class Touches : public InGame, public testing::WithParamInterface<int> {
 protected:
  Touches() {
    // The dummy driver needs no screen, and SDL reads the hint when video starts, so it comes
    // first.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    driver.frameLength = 1.0 / GetParam();
    enter(kVeteran);
  }
  ~Touches() override { SDL_QuitSubSystem(SDL_INIT_VIDEO); }

  // SDL gives a finger's place as shares of the screen, with y running down, while the game's y
  // runs up; hence the 1 minus. If the frame were 720 wide with a side room of 40, x = 360 would
  // become 400 / 800 = 0.5.
  void finger(Uint32 type, SDL_FingerID id, Vec2 at) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = id;
    event.tfinger.x = (at.x + sideRoom()) / (frameSize().w + 2 * sideRoom());
    event.tfinger.y = 1 - at.y / frameSize().h;
    hear(event);
  }
  void hear(SDL_Event event) {
    SDL_PushEvent(&event);
    pumpInput(client.hooks());
  }
  void tell(SDL_WindowEventID what) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = Uint8(what);
    hear(event);
  }
  // Touches down only to learn who would answer, then cancels, so the button is not pressed. A
  // node inside the button counts as well.
  bool hears(const std::string& button) {
    stage().touchDown(middleOf(button));
    const Node* const touched = stage().touched();
    const bool answers = touched && touched->isWithin(control(button));
    stage().cancelTouch();
    return answers;
  }
  static bool isLit(const std::string& button) {
    // A name that is not found and a node that is no Control both end as null here, and so as not
    // lit.
    const auto* const found = dynamic_cast<const Control*>(findControl(button));
    return stage().isTouchEnabled() && found && found->touchable && found->isEnabled();
  }
  // The new heroes of a draw want a touch, each.
  void awaitLit(const std::string& button) {
    for (double waited = 0; !isLit(button) && waited < 20; waited += driver.frameLength) {
      if (top() == "qnBarGetHeroCardWnd") touchAt(middleOf("btnTouchTest"));
      driver.frame();
    }
    driver.frame();
  }
  // For somebody who aims at it every quarter of a second.
  double deafFor(const std::string& button) {
    double seconds = 0;
    // The count grows by quarters from 0, which means heard at once, and stops at 5. A result of
    // 0.25 means that one touch was missed.
    for (; !hears(button) && seconds < 5; seconds += 0.25) wait(0.25);
    return seconds;
  }
};
}  // namespace

TEST_P(Touches, WhatIsHeldWhenACallComesIsNotBought) {
  heroOf(driver.player(), 4009).SkillList[0].Level = 1;
  driver.player().give({{EResourceType::Money, EMoneyType::SkillExp, 1'000'000}});
  change("{}");
  showHeroDetailWnd(*ownHero(4009));
  play("tap tabGrow\ntap growTab4\nwait 0.3");
  const Vec2 plus = middleOf("skill1/btnAddUp");
  finger(SDL_FINGERDOWN, 3, plus);
  wait(0.9);
  // After 0.9 s of holding, the finger only moves a little and the game is sent to the background
  // and back; no upgrade may come of that.
  finger(SDL_FINGERMOTION, 3, plus + Vec2{3, 0});
  tell(SDL_WINDOWEVENT_MINIMIZED);
  tell(SDL_WINDOWEVENT_RESTORED);
  wait(0.3);
  EXPECT_FALSE(hasSent("GS_Hero_SkillUpgrade_Req"));
  // Finger 3 has never been lifted by an event, so a new finger must be heard although the old one
  // is still owed its end.
  finger(SDL_FINGERDOWN, 4, plus);
  finger(SDL_FINGERUP, 4, plus);
  EXPECT_TRUE(hasSent("GS_Hero_SkillUpgrade_Req")) << "fingers that left meanwhile are forgotten";
}

TEST_P(Touches, AThumbAtTheEdgeLeavesTheOthersFree) {
  finger(SDL_FINGERDOWN, 0, {700, 900});
  wait(0.5);
  const Vec2 heroes = middleOf("tab4/button");
  finger(SDL_FINGERDOWN, 1, heroes);
  driver.frame();
  finger(SDL_FINGERUP, 1, heroes);
  wait(0.3);
  EXPECT_TRUE(sees("btnFilter"));
}

// He touches on until he sees what it has brought, and once more before he can stop.
TEST_P(Touches, WhatIsBoughtOnceIsPaidOnce) {
  // A pause of 100 s is longer than the round lasts, so that player touches once and then waits.
  constexpr double never = 100;
  const std::pair<double, double> lines[]{{0.05, 0.3}, {0.3, 0.3}, {0.8, 0.3}, {3, 0.3}, {4, never}};
  for (const auto& [delay, pause] : lines) {
    change(R"({"give": [[1, 1, 9000]]})");
    showBarMoneyWnd(EMoneyType::BarSoldier);
    wait(1);
    log.lines.clear();
    line().delay = delay;
    const long long before = owned(EMoneyType::BarSoldier);
    const Vec2 buy = middleOf("ten/btnBuy");
    double sinceTouch = 0, seen = 0;
    // The loop runs on until the money has been there for 0.12 s, two frames at 12 a second, six
    // at 45; then comes the one touch too many. With an answer after 3 s, about ten touches fall
    // before it, and one request must remain.
    for (touchAt(buy); seen < 0.12; driver.frame()) {
      if (owned(EMoneyType::BarSoldier) > before) seen += driver.frameLength;
      if ((sinceTouch += driver.frameLength) >= pause) touchAt(buy), sinceTouch = 0;
    }
    touchAt(buy);
    line().delay = 0;
    wait(1);
    EXPECT_EQ(timesSent("GS_Exchange_Discount_Req"), 1) << delay;
    touchAt(buy);
    EXPECT_EQ(timesSent("GS_Exchange_Discount_Req"), 2) << "who has seen it may buy more";
    wait(1);
    closeAllBut("qnMainWnd");
  }
}

// The result lies over the button that has brought it.
TEST_P(Touches, WhoTouchesAResultAwayTwiceBuysNoMore) {
  change(R"({"give": [[1, 13, 100]]})");
  showBarWnd(EBarTab::Normal);
  wait(1);
  const Vec2 draw = middleOf("btnOne");
  touchAt(draw);
  for (wait(1.5); top() != "qnBarWnd"; touchAt(draw)) wait(0.5);
  // This soon after the result has gone a touch still belongs to it and draws nothing; after half
  // a second of quiet it draws.
  wait(0.12);
  touchAt(draw);
  wait(0.5);
  EXPECT_EQ(timesSent("GS_Bar_Draw_Req"), 1);
  touchAt(draw);
  EXPECT_EQ(timesSent("GS_Bar_Draw_Req"), 2);
}

// He touches on until the buttons have come back, and once more before he can stop.
TEST_P(Touches, WhatIsToldBitByBitIsPaidOnce) {
  GS_Legion_JoinQuick_Req();
  wait(1);
  passDays(1);
  change(R"({"give": [[1, 2, 9000], [1, 4, 900], [1, 13, 100]]})");
  struct Telling {
    std::function<void()> open;
    std::string touched, comesBack;
    const char* request;
    float aside = 0;  // where one button gives way to two
  };
  const Telling tellings[]{
      {[] { GS_Force_SaoDang_Req(200009, 10); }, "btnTen", "btnTen", "GS_Force_SaoDang_Req"},
      {[this] { showBarWnd(EBarTab::Normal), press("btnTen"); }, "btnAgain", "btnAgain", "GS_Bar_Draw_Req"},
      {showLegionRolling, "btnStart", "btnContinue", "GS_LegionAux_Rolling_Req", 70},
  };
  for (const auto& [open, touched, comesBack, request, aside] : tellings) {
    commonRandom().seed(7);  // five sevens would end the treasure
    open();
    awaitLit(touched);
    wait(1);
    // open() may already have sent the very request that is counted below, as the first sweep
    // does.
    log.lines.clear();
    const Vec2 at = middleOf(touched) + Vec2{aside, 0};
    touchAt(at);
    double sinceTouch = 0, seen = 0;
    for (double waited = 0; seen < 0.35 && waited < 30; waited += driver.frameLength) {
      driver.frame();
      // Only unbroken time counts: a frame in which the button is dark sets it back to 0, so a
      // button lit for a moment is not taken for one that has come back.
      seen = isLit(comesBack) ? seen + driver.frameLength : 0;
      if ((sinceTouch += driver.frameLength) >= 0.2) touchAt(at), sinceTouch = 0;
    }
    EXPECT_EQ(timesSent(request), 1);
    wait(0.5);
    touchAt(at);
    EXPECT_EQ(timesSent(request), 2) << "who has seen it may go on";
    awaitLit(comesBack);
    EXPECT_LE(deafFor(comesBack), 0.25) << "he has waited in peace";
    closeAllBut("qnMainWnd");
  }
}

// One sweep after the other, each as soon as he has seen what the last one has brought.
TEST_P(Touches, EachSingleSweepCounts) {
  change(R"({"give": [[1, 4, 100]]})");
  GS_Force_SaoDang_Req(200009, 1);
  awaitLit("btnOnce");
  log.lines.clear();
  for (const double delay : {0.05, 0.05, 0.05, 0.8, 0.8}) {
    line().delay = delay;
    // A third of a second is all he waits after the button is lit, whether the answers come fast
    // or slow, and none of the five touches may be lost.
    wait(1.0 / 3);
    touchAt(middleOf("btnOnce"));
    awaitLit("btnOnce");
  }
  EXPECT_EQ(timesSent("GS_Force_SaoDang_Req"), 5);
}

// What he has touched leads to a window where something else lies under his finger.
TEST_P(Touches, OneTouchTooManyDoesNothing) {
  const std::vector<Award> ten(10, {EResourceType::Hero, 2014, 1});
  const struct {
    std::function<void()> open;
    const char *button, *comes;
  } cases[]{
      {[] { showHeroDetailWnd(*ownHero(4009)); }, "btnten", "qnGetWayWnd"},  // its "Go", once he has no more EXP
      {showIdleFastWnd, "btnUse", "qnIdleFastAwardWnd"},                     // the next speed-up costs diamonds
      {[&] { showChatBarInfoWnd(ten, false); }, "btnAgain", "qnBarWnd"},     // "Recruit ×10"
  };
  for (const auto& [open, button, comes] : cases)
    for (const double pause : {0.3, 0.4, 0.49}) {
      SCOPED_TRACE(std::string(comes) + " after " + std::to_string(pause));
      heroOf(driver.player(), 4009).HeroBaseInfo.Level = 1;
      // Fixed amounts for each round: a purchase by the last touch would show as less than 900
      // diamonds or 90 BarSoldier.
      change(R"({"data": {"IdleInfo": {"LevelId": 5005, "FastGain": 0},
                          "MoneyList": [{"Id": 2, "Count": 900}, {"Id": 13, "Count": 90}, {"Id": 33, "Count": 20000}]}})");
      open();
      wait(1);
      const Vec2 at = middleOf(button);
      line().delay = 0.05;
      // He stops as soon as the window has come, or after 20 touches; the next touch then falls on
      // whatever lies there.
      for (int touches = 0; touches < 20 && !isShown(comes); ++touches) touchAt(at), wait(pause);
      touchAt(at);
      line().delay = 0;
      wait(1);
      EXPECT_EQ(top(), comes);
      EXPECT_EQ(std::pair(owned(EMoneyType::Diamond), owned(EMoneyType::BarSoldier)), std::pair(900LL, 90LL));
      closeAllBut("qnMainWnd");
    }
}

TEST_P(Touches, StrokesAllCount) {
  heroOf(driver.player(), 4009).SkillList[0].Level = 1;
  heroOf(driver.player(), 4009).HeroBaseInfo.Level = 1;
  driver.player().give({{EResourceType::Money, EMoneyType::SkillExp, 1'000'000},
                        {EResourceType::Money, EMoneyType::HeroExp, 1'000'000}});
  change("{}");
  showHeroDetailWnd(*ownHero(4009));
  const auto strike = [&](const std::string& button, const char* request) {
    const Vec2 at = middleOf(button);
    line().delay = 0.05;
    // The answer takes 0.05 s and the next stroke comes after 0.2 s, so each stroke is meant for
    // what it finds and all ten must be sent.
    for (int stroke = 0; stroke < 10; ++stroke) touchAt(at), wait(0.2);
    EXPECT_EQ(timesSent(request), 10) << request;
    line().delay = 0;
  };
  wait(1);
  strike("btnOne", "GS_Hero_LevelUpgrade_Req");
  play("tap tabGrow\ntap growTab4\nwait 0.3");
  strike("skill1/btnAddUp", "GS_Hero_SkillUpgrade_Req");
  change(R"({"data": {"IdleInfo": {"LevelId": 26005}}})");
  showFirstAwardWnd();
  wait(1);
  strike("list/btnClaim", "GS_Idle_PassChapterAward_Req");
}

TEST_P(Touches, ASecondTouchChangesNoTeam) {
  GS_Force_FightPreview_Req(240005);
  until("qnEmbattleWnd");
  wait(1.2);
  const Vec2 hero = middleOf("slot1/btnHeroTouch");
  // The setup was opened only to learn where the hero stands; now it has to come anew under a
  // finger that already touches there.
  closeAllBut("qnMainWnd");
  wait(1);
  log.lines.clear();
  touchAt(hero);  // as if the button for it stood there
  GS_Force_FightPreview_Req(240005);
  until("qnEmbattleWnd");
  // Touches that follow each other every quarter of a second go on counting as the first one's
  // echo, up to 0.75 s after opening; after a rest of 0.5 s one counts.
  for (int touch = 0; touch < 3; ++touch) wait(0.25), touchAt(hero);
  EXPECT_FALSE(hasSent("GS_Formation_SetLayout_Req"));
  wait(0.5);
  touchAt(hero);
  EXPECT_TRUE(hasSent("GS_Formation_SetLayout_Req"));
}

TEST_P(Touches, AWindowIsSeenBeforeItIsTouched) {
  press("tab4/button");
  const Vec2 hero = middleOf("hero2002");
  touchAt(hero);
  ASSERT_EQ(top(), "qnHeroDetailWnd");
  EXPECT_FALSE(hears("btnClose"));
  EXPECT_LE(deafFor("btnClose"), 0.5);
  closeAllBut("qnMainWnd");

  // Who has waited in peace is heard at once, however long it has taken.
  for (const double delay : {0.05, 0.8, 3.0}) {
    line().delay = delay;
    GS_Force_FightPreview_Req(240005);
    until("qnEmbattleWnd");
    line().delay = 0;
    driver.frame();
    EXPECT_LE(deafFor("btnFight"), 0.25) << delay;
    closeAllBut("qnMainWnd");
  }

  // Nor does one that has come by itself seem dead to who touches on.
  checkShowLevelUpWnd();
  touchAt(middleOf("btnTouchTest"));
  EXPECT_LE(deafFor("btnTouchTest"), 1.25);
}

TEST_P(Touches, AVictoryStaysWhileTheFingerIsStillAtTheCards) {
  const Vec2 cards{360, 40};
  const auto touchOn = [&](double seconds) {
    for (double passed = 0; passed < seconds; passed += 0.2) wait(0.2), touchAt(cards);
  };
  touchOn(1);
  endBattle(COMBAT_TYPE_FORCE, EBattleResult::Win3);
  // Touching on for 0.8 s must leave the victory standing, and 0.4 s more must take it away: long
  // enough to be seen, short enough not to bar him.
  touchOn(0.8);
  EXPECT_TRUE(isShown("qnBalanceWinWnd"));
  touchOn(0.4);
  EXPECT_FALSE(isShown("qnBalanceWinWnd")) << "who still touches wants it to go";

  touchOn(1);
  endBattle(COMBAT_TYPE_FORCE, EBattleResult::Win3);
  EXPECT_LE(deafFor("btnNext"), 0.75) << "he aims at it, again and again";
}

INSTANTIATE_TEST_SUITE_P(FramesASecond, Touches, testing::Values(45, 12));
