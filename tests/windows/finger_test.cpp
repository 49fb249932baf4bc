// What fingers do in the running game, as the system tells of them, with many frames a second and with few.
#include <SDL.h>

#include "battle_end.h"
#include "engine/app.h"
#include "engine/canvas.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/hero/screens.h"
#include "in_game.h"
#include "practice/owned.h"

namespace {
class Touches : public InGame, public testing::WithParamInterface<int> {
 protected:
  Touches() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    driver.frameLength = 1.0 / GetParam();
    enter(kVeteran);
  }
  ~Touches() override { SDL_QuitSubSystem(SDL_INIT_VIDEO); }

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
  // How long the window in front takes no touch there.
  double deafFor(const std::string& button) {
    double seconds = 0;
    for (;; seconds += driver.frameLength) {
      stage().touchDown(middleOf(button));
      const Node* const touched = stage().touched();
      const bool answers = touched && touched->isWithin(control(button));
      stage().cancelTouch();
      if (answers || seconds > 5) return seconds;
      driver.frame();
    }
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
  finger(SDL_FINGERMOTION, 3, plus + Vec2{3, 0});
  tell(SDL_WINDOWEVENT_MINIMIZED);
  tell(SDL_WINDOWEVENT_RESTORED);
  wait(0.3);
  EXPECT_FALSE(hasSent("GS_Hero_SkillUpgrade_Req"));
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

TEST_P(Touches, AWindowIsSeenBeforeItIsTouched) {
  play("tap tab4/button\ntap hero2002");
  ASSERT_EQ(top(), "qnHeroDetailWnd");
  EXPECT_GT(deafFor("btnClose"), 0);
  closeAllBut("qnMainWnd");

  // Who has waited may have touched again and again.
  for (const double delay : {0.05, 0.2, 0.8, 3.0}) {
    line().delay = delay;
    GS_Force_FightPreview_Req(240005);
    until("qnEmbattleWnd");
    line().delay = 0;
    EXPECT_NEAR(deafFor("btnFight"), std::clamp(delay, 0.25, 1.0), 2.5 * driver.frameLength) << delay;
    closeAllBut("qnMainWnd");
  }
}

TEST_P(Touches, AVictoryStaysWhileTheFingerIsStillAtTheCards) {
  const auto touchOn = [this](double seconds) {
    for (double passed = 0; passed < seconds; passed += 0.4) wait(0.4), touchAt({360, 40});
  };
  endBattle(COMBAT_TYPE_FORCE, EBattleResult::Win3);
  touchOn(2.4);
  EXPECT_TRUE(isShown("qnBalanceWinWnd"));
  wait(1.1);
  touchAt({360, 40});
  EXPECT_FALSE(isShown("qnBalanceWinWnd"));

  endBattle(COMBAT_TYPE_FORCE, EBattleResult::Win3);
  touchOn(4);
  EXPECT_FALSE(isShown("qnBalanceWinWnd")) << "who still touches wants it to go";
}

INSTANTIATE_TEST_SUITE_P(FramesASecond, Touches, testing::Values(45, 12));
