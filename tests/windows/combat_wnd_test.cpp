// The battle window, steered by touch.
#include <SDL_events.h>

#include "engine/app.h"
#include "engine/atlas.h"
#include "engine/pictures.h"
#include "engine/progress_bar.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/combat/screens.h"
#include "headless_canvas.h"
#include "in_game.h"
#include "practice/practice_server.h"
#include "staged_battle.h"

namespace {
// Every ring and every ball comes.
struct : Dice {
  // Fixed answers make chance repeatable: each chance succeeds, and a choice from a range takes
  // its lowest value. A battle and its repetition given these dice decide alike.
  bool roll(double) override { return true; }
  double between(double low, double) override { return low; }
  int below(int) override { return 0; }
} lucky;

class CombatWndTest : public InGame {
 protected:
  CombatWndTest() { enter(kVeteran); }

  // Until its controls stand; the first round has not begun.
  Battle& begin(const StagedBattle& staged) {
    // Tests that must change the battle before its controls are built call staged.start()
    // themselves instead of this.
    Battle& battle = staged.start();
    play("until control layerUIConsole");
    wait(0.3);
    return battle;
  }
  static float fill(const std::string& bar) { return control<ProgressBar>(bar).percentage(); }
  static bool says(const std::string& toast) { return sees("=" + toast); }
  static float speed() { return g_GameStateMachine->getTimeScale(); }
  // Compares the battle's clock before and after 0.2 s. If the battle is running, the question
  // itself moves it on by that much.
  bool standsStill() {
    const Ticks before = g_CombatSystem->battle()->now();
    wait(0.2);
    return g_CombatSystem->battle()->now() == before;
  }
};

TEST_F(CombatWndTest, GivesTheClocksBackWhenTheGameIsLeftInMidFight) {
  begin({});
  // Makes sure the fight had quickened the clock, or its return to 1 below would prove nothing.
  ASSERT_GT(speed(), 1);
  g_GameStateMachine->SetState(GameState_Login);
  wait(0.1);
  EXPECT_EQ(std::pair(speed(), getFrameInterval()), std::pair(1.f, 1.0 / 45));
}

TEST_F(CombatWndTest, PausesWhenTheDesktopWindowIsMinimised) {
  const HeadlessCanvas canvas;
  // Sends the event through SDL's own queue and has it read at once, so the result can be checked
  // on the next line.
  const auto windowIs = [this](SDL_WindowEventID state) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = Uint8(state);
    SDL_PushEvent(&event);
    pumpInput(client.hooks());
  };
  begin({});
  // A window can be restored without having been minimised. That alone must not pause the battle,
  // even after 1.2 s.
  windowIs(SDL_WINDOWEVENT_RESTORED);  // from its full size
  wait(1.2);
  EXPECT_FALSE(isShown("qnCombatPauseWnd"));
  windowIs(SDL_WINDOWEVENT_MINIMIZED);
  // Coming back does not lift the pause; the player finds the window still open.
  windowIs(SDL_WINDOWEVENT_RESTORED);
  EXPECT_TRUE(isShown("qnCombatPauseWnd"));
}

TEST_F(CombatWndTest, LoadsNoTextureOnceTheFightHasBegun) {
  const HeadlessCanvas canvas;
  const auto isLoaded = [](std::string_view name) { return atlasPicture(name)->texture->isLoaded(); };
  forgetPictures();
  play("battle tests/battles/arena.json");
  driver.frame(true);
  // Taken after the first drawn frame. What is loaded later stays in this list to the end and
  // fails the test by name.
  std::vector<std::string_view> unloaded = packedNames("");
  std::erase_if(unloaded, isLoaded);
  for (int frame = 0; !g_CombatSystem->battle()->isFinished(); ++frame) driver.frame(frame % 30 == 0);
  std::erase_if(unloaded, std::not_fn(isLoaded));
  EXPECT_THAT(unloaded, testing::IsEmpty());
}

TEST_F(CombatWndTest, NothingIsLeftOfTheLastBattle) {
  setLanguageConfig(ELanguageType::en);
  // Starts a battle with one hero and reads the clock as soon as it shows. It must say the full
  // five minutes, and the name on the card, after scaling, must be narrower than 112.
  const auto meet = [this](int heroTid) {
    StagedBattle{.own = {waveOf({fighter(1, 1e6, 100, 0, heroTid)})}}.start();
    driver.waitFor("the clock", [] { return sees("lbCountdown"); });
    EXPECT_EQ(read("lbCountdown"), "05:00");
    const auto& name = control<Label>("card1/lbName");
    name.parent()->settle();
    EXPECT_LT(name.textSize().w * name.scale.x, 112) << name.text();
  };
  meet(1007);
  wait(5);
  // The first clock has to have moved, or the second reading of "05:00" could be a leftover of the
  // first battle.
  ASSERT_NE(read("lbCountdown"), "05:00");
  g_CombatSystem->finish();
  meet(3014);
}

TEST_F(CombatWndTest, TheServerMayCallABattleOff) {
  const auto callOff = [this](int code) {
    driver.world().notify(driver.player().id(), "GS_Game_FightQuit_Ntf", {{"ErrorCode", code}});
    change("{}");
  };
  // Without a battle the notice is passed over and its text does not appear. The same code in a
  // fight ends it, closes its window and tells the reason.
  callOff(30059);
  EXPECT_THAT(dumpScreen(), testing::Not(testing::HasSubstr(getErrorCodeMap(30059))));
  begin({});
  callOff(30059);
  EXPECT_FALSE(g_CombatSystem->battle());
  EXPECT_FALSE(isShown("mxCombatWnd"));
  EXPECT_THAT(dumpScreen(), testing::HasSubstr(getErrorCodeMap(30059)));
}

TEST_F(CombatWndTest, ASteeredBattleIsTheOneThatItsRecordFightsAgain) {
  const BattleTeam soldiers = waveOf({fighter(1, 900), fighter(3, 900), fighter(5, 900)});
  Battle& battle = begin({.own = {waveOf({fighter(1, 9000, 300), fighter(3, 9000, 300)}, 80)},
                          .enemy = {soldiers, soldiers, waveOf({boss(6000), fighter(9, 3000)})}});
  // Set before the first round begins. The repetition below gets the same dice, because chance is
  // no part of what is compared.
  battle.dice = &lucky;
  tap("btnMuilt");
  tap("btnFocus");
  // Choosing a focus takes two taps: the first opens the choice, the second picks the enemy by his
  // number, counted from 1.
  tap("btnTouchs2");
  while (!battle.isFinished()) {
    wait(0.1);
    // Takes up whatever is offered: rings, balls, charged cards and the legend. The checks after
    // the loop need all five kinds of touch in the record, or the repetition would leave one
    // untried.
    for (const char* control : {"btnQte", "btnBall"})
      if (sees(control)) hold(control, 0);
    if (sees("card1/ready")) tap("card1/btnFrame");
    if (battle.left.legend.isCanExec()) tap("btnLegend");
  }
  for (const TouchKind kind :
       {TouchKind::BigSkill, TouchKind::Focus, TouchKind::Ring, TouchKind::Legend, TouchKind::EnergyBall})
    EXPECT_THAT(battle.record.Touches, testing::Contains(testing::Field(&BattleTouch::Kind, kind))) << int(kind);
  EXPECT_EQ(read("lbTarget"), text(10088, 3, 3));

  // Fights from the record alone, touches included, with no window. It must end in the same frame
  // with the same result.
  Battle unwatched(battle.record, gameRows());
  unwatched.dice = &lucky;
  unwatched.fight();
  EXPECT_EQ(unwatched.frame(), battle.frame());
  EXPECT_EQ(toJson(unwatched.result()), toJson(battle.result()));
}

TEST_F(CombatWndTest, ControlsComeWithTheCampaignAndFitTheKindOfBattle) {
  // In the first five rows the kind of battle stays and the progress grows, so controls are added
  // step by step. In the rest the progress stays at 30001 and the kind decides: the arena, for
  // one, has no pause but a record.
  const struct {
    int passed, type;
    std::string controls;
  } cases[] = {
      {0, COMBAT_TYPE_FORCE, ""},
      {10001, COMBAT_TYPE_FORCE, "btnLegend "},
      {10004, COMBAT_TYPE_FORCE, "btnLegend btnFocus "},
      {20001, COMBAT_TYPE_FORCE, "btnLegend btnFocus btnPause btnMuilt "},
      {30001, COMBAT_TYPE_FORCE, "btnLegend btnFocus btnPause btnMuilt btnAuto "},
      {30001, COMBAT_TYPE_LOCALTEST, "btnFocus btnPause btnMuilt btnAuto "},
      {30001, COMBAT_TYPE_ARENA, "btnLegend btnMuilt layerRecord "},
      {30001, COMBAT_TYPE_FRIEND, "btnLegend btnPause btnMuilt layerRecord "},
      {30001, COMBAT_TYPE_LEGIONBOSS, "btnLegend btnFocus btnMuilt btnAuto nodeBox "},
  };
  for (const auto& [passed, type, controls] : cases) {
    change(R"({"data": {"ForceInfo": {"LevelId": )" + numText(passed) + "}}}");
    begin({.type = type});
    std::string seen;
    // The names are asked for in this order, so the expected strings have to keep it. The last two
    // are in no row and must therefore be absent throughout.
    for (const std::string name : {"btnLegend", "btnFocus", "btnPause", "btnMuilt", "btnAuto", "layerRecord", "nodeBox",
                                   "layerBoss", "layerTarget"})
      if (sees(name)) seen += name + " ";
    EXPECT_EQ(seen, controls) << passed << ", kind " << type;
  }
}

TEST_F(CombatWndTest, ButtonsSayWhyTheyRefuse) {
  Battle& battle = begin({.own = {waveOf({fighter(1)}, 40)}, .enemy = {waveOf({fighter(1), fighter(5), fighter(9)})}});
  change(R"({"data": {"RoleBaseInfo": {"Level": 2}}})");
  // At level 2 the button refuses with a text that names 3, and the speed stays at 1.3.
  tap("btnMuilt");
  EXPECT_TRUE(says(text(10714, 3)));
  EXPECT_FLOAT_EQ(speed(), 1.3f);
  tap("btnLegend");
  EXPECT_TRUE(says(text(10718)));
  // With 60 more the same button works, and the energy drops to 0.
  battle.left.legend.addEnergy(60);
  tap("btnLegend");
  wait(0.1);
  EXPECT_EQ(battle.left.legend.getEnergy(), 0);

  // The buttons count from 1: the second enemy is dead and a fourth does not exist, so neither has
  // one. The third enemy's button must stand by his figure, beyond 500, and not at the 100 of the
  // rules.
  battle.right.heros[1]->curHp = 0;
  battle.right.heros[2]->position.x = 100;  // where he is going to: his figure has not got there
  tap("btnFocus");
  EXPECT_FALSE(sees("btnTouchs2") || sees("btnTouchs4"));
  EXPECT_GT(middleOf("btnTouchs3").x, 500);
  tap("btnTouchs3");
  wait(0.1);
  EXPECT_EQ(battle.focus.getTarget(), battle.right.heros[2]);
  // Refused while the countdown runs. The message and the number on the button must both agree
  // with the battle's own count.
  tap("btnFocus");
  EXPECT_TRUE(says(text(10646, battle.focus.getCountdown())));
  EXPECT_EQ(read("spriteFocusCD"), numText(battle.focus.getCountdown()));
}

TEST_F(CombatWndTest, ACardFiresOnATapAndExplainsOnALongPress) {
  Battle& battle =
      begin({.own = {waveOf({fighter(1, 1e6, 100, EBattleHeroState::Helper), fighter(3), fighter(5), fighter(9)})}});
  EXPECT_FALSE(sees("card4")) << "helpers have none";
  // The middle of the screen is 360, so three cards are centred on it, with the first on the
  // right.
  EXPECT_FLOAT_EQ(middleOf("card2").x, 360);
  EXPECT_GT(middleOf("card1").x, 360);

  tap("btnMuilt");
  auto paused = g_CombatSystem->pause();
  // Touches are not cleared here, so this stays true after the first shot and can prove just one.
  const auto fired = [&] { return !battle.record.Touches.empty(); };
  tap("card2/btnFrame");
  EXPECT_FALSE(fired()) << "not charged";
  // The helper has no card, so the second card belongs to the hero at index 2, fighter 5. That is
  // the value found in the touch below.
  battle.left.heros[2]->curMp = 100;
  // A press of 1.1 s explains the skill and does not fire, one of 0.8 s still counts as a tap. The
  // limit goes by the finger's time, not by the quickened battle's.
  hold("card2/btnFrame", 1.1);
  EXPECT_FALSE(fired());
  EXPECT_TRUE(g_Windows.findExistWin("qnTipSkillWnd") && !isShown("qnTipSkillWnd")) << "it goes with the finger";
  hold("card2/btnFrame", 0.8);  // two seconds at this speed
  ASSERT_TRUE(fired());
  EXPECT_EQ(battle.record.Touches[0].Value, 5);
  paused.reset();
  wait(0.5);
  battle.left.heros[2]->curMp = 100;
  wait(0.5);
  EXPECT_FALSE(sees("card2/ready")) << "while it flips";
  wait(0.4);
  EXPECT_TRUE(sees("card2/ready"));
}

TEST_F(CombatWndTest, CountersShowAsPipsOrAsANumber) {
  // Not through begin(): the counters have to be set before the controls are built.
  Battle& battle = StagedBattle{.own = {waveOf({fighter(1), fighter(3), fighter(5)})}}.start();
  HeroEnergy& few = battle.left.heros[0]->energy = {.maxCount = 3, .visible = true};
  HeroEnergy& many = battle.left.heros[1]->energy = {.maxCount = 12, .visible = true};
  play("until control layerUIConsole");
  few.add(2);
  many.add(7);
  wait(0.3);
  for (int pip = 1; pip <= 3; ++pip) {
    // Two of three are filled, so the first two pips have colour and a halo and the third is gray.
    // A counter of twelve shows as a number instead, and a hero without one shows neither.
    EXPECT_EQ(control("card1/pip" + numText(pip) + "/pip").gray, pip == 3);
    EXPECT_EQ(control("card1/pip" + numText(pip) + "/halo").opacity > 0, pip < 3);
  }
  EXPECT_EQ(read("card2/lbEnergy"), "X7");
  for (const char* hidden : {"card1/pip4", "card1/lbEnergy", "card2/pip2", "card3/nodeEnergy"})
    EXPECT_FALSE(sees(hidden)) << hidden;
}

TEST_F(CombatWndTest, BarsFollowHealthInSections) {
  Battle& battle = begin({.type = COMBAT_TYPE_FRIEND, .enemy = {waveOf({boss()})}});
  const auto paused = g_CombatSystem->pause();
  // A boss at 0.75 has half of his upper section left, so the top bar is at 50 over a full one. At
  // 0.5 the last section is on top and nothing lies beneath; at 0.2 two fifths of it are left.
  // Health below 0 shows as empty.
  const struct {
    double health;
    float cardUpper, cardLower, bossTop, bossBeneath;
  } cases[] = {
      {1, 100, 99, 99, 99}, {0.75, 50, 99, 50, 99}, {0.5, 0, 100, 99, 0}, {0.2, 0, 25, 40, 0}, {-1, 0, 0, 0, 0}};
  for (const auto& [health, cardUpper, cardLower, bossTop, bossBeneath] : cases) {
    SCOPED_TRACE(health);
    battle.forEachHero([health](mxHero& hero) { hero.curHp = hero.maxHp * health; });
    // The battle is paused, so health stays as set while the bars have time to get there.
    wait(0.4);
    EXPECT_NEAR(fill("card1/barHp"), cardUpper, 0.01);
    EXPECT_NEAR(fill("card1/barLowerHp"), cardLower, 0.01);
    EXPECT_NEAR(fill("barBossHp/top"), bossTop, 0.01);
    EXPECT_NEAR(fill("barBossHp/beneath"), bossBeneath, 0.01);
    EXPECT_EQ(sees("card1/lbHpSect"), health > 0.5);
    EXPECT_EQ(sees("lbBossHpSection"), health > 0.5);
    EXPECT_EQ(sees("card1/barWarningHp"), health < 0.3);
    EXPECT_EQ(sees("layerWarning"), health < 0.3);
  }
}

TEST_F(CombatWndTest, EveryRingClosesWhenItsTimeRunsOutAndWaitsInAPause) {
  Battle& battle = begin({});
  // A first ring lasts 2.2 s and a later one 1.2 s. The long one comes again at the end to show
  // that the pace of the short one has not stuck.
  for (const auto& [first, time] : {std::pair{true, 2.2}, {false, 1.2}, {true, 2.2}}) {
    battle.qte.show(*battle.right.heros[0], first);
    const auto& picture = control<mxUIAnimation>("fxQte");
    wait(time / 2);
    {
      const auto paused = g_CombatSystem->pause();
      // Longer than any of the rings lasts, so one that kept running in the pause would be gone.
      wait(3);
    }
    wait(time / 2 - 0.15);
    // The picture's one second is spread over the ring's time: with 0.15 s left it stands at about
    // 0.93 for the long ring and 0.875 for the short one.
    EXPECT_NEAR(picture.skeleton()->current()->time, 1 - 0.15 / time, 0.05);
    tap("btnQte");
    EXPECT_TRUE(sees("layerQteEval/perfect"));
    EXPECT_FALSE(sees("btnQte"));
    driver.waitFor("the ring to close", [] { return !sees("layerQte"); });
  }
  wait(1.1);
  EXPECT_FALSE(sees("layerQteEval"));
}

TEST_F(CombatWndTest, StandsStillUntilTheLastWindowOverItHasClosed) {
  begin({});
  tap("btnFocus");
  showCombatPause();
  // Closes just the pause window on top. The choice of a focus beneath it still holds the battle,
  // until the next key closes that as well.
  play("key back");
  EXPECT_TRUE(standsStill());
  play("key back");
  EXPECT_FALSE(standsStill());

  // With nothing open, the same key brings up the pause window, from which the battle is left
  // without sending a result.
  play("key back");
  wait(0.3);
  tap("btnExit");
  EXPECT_TRUE(g_MainScene->isOnlyMainVisible());
  EXPECT_FLOAT_EQ(speed(), 1);
  EXPECT_FALSE(hasSent("GS_ForceElite_FightResult_Req"));
}

TEST_F(CombatWndTest, IntroducesTheBossOfAStageOnce) {
  StagedBattle staged{.type = COMBAT_TYPE_FORCE, .enemy = {waveOf({boss()})}, .stage = 250006};
  begin(staged);
  EXPECT_TRUE(sees("nodeBossWarning"));
  // Left after the sign but before the window. The boss does not count as introduced yet, so the
  // window still comes in the next battle.
  g_CombatSystem->finish();
  begin({});
  wait(3);
  EXPECT_FALSE(isShown("qnShowNewBossWnd")) << "of a battle that was left";

  // Sets the higher speed, to show that the introduction slows the clock to 1 and gives 2.5 back
  // afterwards.
  tap("btnMuilt");
  Battle& battle = begin(staged);
  until("qnShowNewBossWnd");
  EXPECT_TRUE(standsStill());
  EXPECT_FALSE(battle.round.isStarted());
  EXPECT_FLOAT_EQ(speed(), 1);
  tap("btnTouchTest");
  EXPECT_FALSE(standsStill());
  EXPECT_FLOAT_EQ(speed(), 2.5f);

  begin(staged);
  EXPECT_FALSE(sees("nodeBossWarning")) << "at a retry";

  staged.stage = 260009;
  // A wave with 1 health goes first, so the boss comes in the second. His sign must wait for that
  // wave, and the battle goes on behind it until his window opens.
  staged.enemy.insert(staged.enemy.begin(), waveOf({fighter(1, 1)}));
  begin(staged);
  EXPECT_FALSE(sees("nodeBossWarning"));
  play("until control nodeBossWarning");
  EXPECT_FALSE(standsStill()) << "a later wave runs in behind the sign";
  until("qnShowNewBossWnd");
  EXPECT_TRUE(standsStill());
}

TEST_F(CombatWndTest, ABigBossDropsAChestAtEveryThreshold) {
  auto& thresholds = g_Self->kWorldHandler->worldBossDetail.HurtList = {{1000}, {5000}};
  // Thirty thresholds in all: 1,000, 5,000 and then 6,000 for each of the rest.
  thresholds.resize(30, {6000});
  Battle& battle = begin({.type = COMBAT_TYPE_WORLDBOSS, .own = {waveOf({fighter(1, 1e6, 0)})}});  // and no boss in it
  // The damage is set again at each step for about a second, so that what the battle counts
  // meanwhile does not replace it.
  const auto deal = [&](double damage) {
    for (double passed = 0; passed < 1; passed += 0.02) {
      battle.left.heros[0]->damageStat = damage;
      wait(0.02);
    }
  };
  deal(3000);
  EXPECT_EQ(read("lbNeedHurt"), text(10080) + "3,000/5,000");
  // From the threshold passed to the next: 3,000 lies halfway between 1,000 and 5,000.
  EXPECT_NEAR(fill("barHurt/top"), 50, 0.5);
  EXPECT_FALSE(sees("btnBox2"));
  tap("btnBox1");
  wait(1);
  EXPECT_EQ(read("lbBoxCount"), "1");
  EXPECT_FALSE(sees("btnBox1"));

  // Beyond the last threshold: the row of chests ends at the 26th button and the bar, with nothing
  // more to reach, is empty.
  deal(2e9);
  EXPECT_TRUE(sees("btnBox26"));
  EXPECT_FALSE(sees("btnBox27"));
  EXPECT_EQ(fill("barHurt/top"), 0);
}
}  // namespace
