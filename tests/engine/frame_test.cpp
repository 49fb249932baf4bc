// Events, pulses, state switches and the purge.
#include <gmock/gmock.h>

#include "engine/clock.h"
#include "engine/log.h"
#include "engine/scheduler.h"
#include "engine/stage.h"
#include "gamebase/events.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/mem_mgr.h"
#include "gamebase/native.h"

using testing::ElementsAre;

// The first observer sends 7 from within the delivery of 10001. That inner event is delivered at
// once, so 7 is seen first, and the second observer must still get 10001 rather than what the
// inner event left behind.
TEST(Events, KeepTheirNumbersWhenAnObserverPostsAnother) {
  std::vector<long long> seen;
  auto first = g_GameEventMgr.registerEvent(Event_GS_Force_FightPreview_Ack, [](const EventParams&) {
    g_GameEventMgr.sendEvent(Event_GS_WorldBoss_FightPreview_Ack, 7);
  });
  auto inner = g_GameEventMgr.registerEvent(Event_GS_WorldBoss_FightPreview_Ack,
                                            [&](const EventParams& params) { seen.push_back(params.param1); });
  auto second = g_GameEventMgr.registerEvent(Event_GS_Force_FightPreview_Ack,
                                             [&](const EventParams& params) { seen.push_back(params.param1); });
  g_GameEventMgr.sendEvent(Event_GS_Force_FightPreview_Ack, 10001);
  EXPECT_THAT(seen, ElementsAre(7, 10001));
}

// In the first delivery the killer runs before the victim, so the victim must be skipped although
// it was registered when the event was sent, and the newcomer has to wait for the next event:
// calls stays 0. With the killer gone, the second delivery reaches the newcomer alone and adds
// 100.
TEST(Events, BearObserversThatComeAndGoWhileOneIsDelivered) {
  int calls = 0;
  EventToken victim, late;
  auto killer = g_GameEventMgr.registerEvent(Event_Update_Data, [&] {
    victim.reset();
    late = g_GameEventMgr.registerEvent(Event_Update_Data, [&] { calls += 100; });
  });
  victim = g_GameEventMgr.registerEvent(Event_Update_Data, [&] { ++calls; });
  g_GameEventMgr.sendEvent(Event_Update_Data);
  EXPECT_EQ(calls, 0);
  killer.reset();
  g_GameEventMgr.sendEvent(Event_Update_Data);
  EXPECT_EQ(calls, 100);
}

TEST(Events, GoOnToTheNextObserverWhenOneFails) {
  LogCapture log;
  bool reached = false;
  // Registered first, so that it throws before the good one has had its turn.
  auto bad = g_GameEventMgr.registerEvent(Event_Update_Money, [] { throw std::runtime_error("no purse"); });
  auto good = g_GameEventMgr.registerEvent(Event_Update_Money, [&] { reached = true; });
  g_GameEventMgr.sendEvent(Event_Update_Money);
  EXPECT_TRUE(reached);
  EXPECT_TRUE(log.contains("no purse"));
}

namespace {
// Writes the calls it gets into a list that it shares with the other states, which shows their
// order across a switch.
struct Recorder final : GameState {
  Recorder(std::string name, std::vector<std::string>& log) : name(std::move(name)), log(log) {}
  void onEnter() override { log.push_back("enter " + name); }
  void onExit() override { log.push_back("exit " + name); }
  void onUpdate(float) override { log.push_back("update " + name); }
  void onEnterBackground() override { log.push_back("background " + name); }
  std::string name;
  std::vector<std::string>& log;
};

struct StateMachine : testing::Test {
  StateMachine() {
    machine.RegisterState(GameState_Login, std::make_unique<Recorder>("login", log));
    machine.RegisterState(GameState_Main, std::make_unique<Recorder>("main", log));
  }
  // One turn of the game: the machine finds `seconds` gone by on the clock.
  void frame(double seconds) {
    clock.advance(seconds);
    machine.update();
  }
  ManualClock clock;
  LogCapture quiet;
  // Stands before the machine and so outlives it: the states that the machine owns refer to this
  // list.
  std::vector<std::string> log;
  mxGameStateMachine machine;
};
}  // namespace

TEST_F(StateMachine, SwitchesOnceAFrameToTheLastStateAskedFor) {
  machine.SetState(GameState_Main);
  machine.SetState(GameState_Login);
  // The frame that makes the switch has to turn touch on again.
  stage().setTouchEnabled(false);
  frame(0.02);
  EXPECT_TRUE(stage().isTouchEnabled());
  // The login state is not told of this: the list below has no "background login", while the same
  // call reaches the main state later.
  machine.appDidEnterBackground();
  machine.SetState(GameState_Main);
  machine.SetState(GameState_Login);  // the current one: ignored, the request before it stays
  frame(0.02);
  machine.appDidEnterBackground();
  EXPECT_THAT(log,
              ElementsAre("enter login", "update login", "exit login", "enter main", "update main", "background main"));
}

TEST_F(StateMachine, RaisesEachPulseForOneFrameAndDropsTheExcess) {
  frame(1.5);
  EXPECT_TRUE(machine.isOneSecondPassed());
  frame(0.9);
  EXPECT_FALSE(machine.isOneSecondPassed());
  frame(0.2);
  EXPECT_TRUE(machine.isOneSecondPassed());
  for (int second = 3; second < 12; ++second) {
    EXPECT_FALSE(machine.isTenSecondPassed());
    frame(1);
  }
  frame(1);
  EXPECT_TRUE(machine.isTenSecondPassed());
}

TEST_F(StateMachine, GoesOnWhereItWasAfterAPause) {
  float told = 0;
  machine.addService([&](float dt) { told = dt; });
  // An hour in one frame: the services are told of a step of at most 0.1, so nothing leaps ahead,
  // while the pulses go by the time that really passed.
  frame(3600);
  EXPECT_GT(told, 0);
  EXPECT_LE(told, 0.1f);
  EXPECT_TRUE(machine.isTenSecondPassed());
}

TEST_F(StateMachine, AnswersTheBackKeyOnceAFrame) {
  int presses = 0;
  machine.setBackKeyHandler([&] { ++presses; });
  // Two presses before a frame count as one, and the frame that answers them takes the key back,
  // so the second frame finds nothing to do.
  setStringValueByKey("click_back", "1");
  setStringValueByKey("click_back", "1");
  frame(0.02);
  frame(0.02);
  EXPECT_EQ(presses, 1);
}

TEST(MemMgr, PurgesOnceForAllRequestsOfAFrame) {
  LogCapture log;
  mxMemMgr manager;
  // Both calls just leave a request. The first update serves the two together, and the second has
  // none left to serve.
  manager.freeUnusedMem();
  manager.testUnusedMem();
  manager.update();
  manager.update();
  EXPECT_EQ(log.lines.size(), 2u) << "its beginning and its end";
}

TEST(Native, SpeaksTheLanguageThatTheSystemDoes) {
  // LC_ALL goes before LC_MESSAGES and that before LANG, and an empty one counts as not set. What
  // follows the dot or the @ is cut off, so "de_DE@euro" gives "de|de_DE". The C locale is an
  // answer too: it gives English even where LANG asks for Chinese.
  const struct {
    const char *all, *messages, *lang, *expected;
  } cases[] = {
      {"fr_FR.UTF-8", "", "", "fr|fr_FR"},           {"en_US.UTF-8", "fr_FR", "zh_CN.UTF-8", "en|en_US"},
      {"", "de_DE@euro", "zh_CN.UTF-8", "de|de_DE"}, {"", "", "zh_TW.UTF-8", "zh|zh_TW"},
      {"C.UTF-8", "", "zh_CN.UTF-8", "en|en"},       {"", "", "", "en|en"},
  };
  for (const auto& [all, messages, lang, expected] : cases) {
    setenv("LC_ALL", all, 1);
    setenv("LC_MESSAGES", messages, 1);
    setenv("LANG", lang, 1);
    EXPECT_EQ(getPhoneInfoEx(), expected);
  }
  setenv("LC_ALL", "zh_CN.UTF-8", 1);  // as all tests begin
}

// One has a scheme of another kind, the other has none. Each refusal leaves one line in the log.
TEST(Native, OpensNothingButWebAddresses) {
  LogCapture log;
  EXPECT_FALSE(openUrl("file:///etc/passwd"));
  EXPECT_FALSE(openUrl("$(reboot)"));
  EXPECT_EQ(log.lines.size(), 2u);
}
