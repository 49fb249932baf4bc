// A player in the game, for tests of his model and of what stands on it.
#pragma once
#include <gmock/gmock.h>

#include "engine/clock.h"
#include "gamebase/events.h"
#include "gamebase/game_state_machine.h"
#include "gamecore/player/all_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamecore/requests.h"
#include "gamecore/screens.h"

// The screens that were asked for, one line each.
struct NotedScreens final : Screens {
  std::vector<std::string> shown;
  std::string window;  // one that is open

  // Writes each award as its id, with a star if it was owned before: 1002 new and 1001 owned give
  // " 1002 1001*".
  static std::string list(const std::vector<Award>& awards) {
    std::string text;
    for (const Award& award : awards) text += " " + numText(award.id) + (award.bHave ? "*" : "");
    return text;
  }
  void showFightPowerUpWnd() override { shown.push_back("power"); }
  // Notes the call and answers true, as if the window had opened.
  bool checkShowLevelUpWnd() override { return shown.push_back("level"), true; }
  void showVipLevelUpWnd(int old) override { shown.push_back("vip " + numText(old)); }
  void showAwardWnd(const std::vector<Award>& awards) override { shown.push_back("awards" + list(awards)); }
  void showAwardMuchWnd(const std::vector<Award>& awards) override { shown.push_back("many awards" + list(awards)); }
  void showBarGetHeroCardWnd(const std::vector<Award>& heroes, Then then) override {
    shown.push_back("heroes" + list(heroes));
    // The window counts as closed at once, so whatever is chained behind it runs and is noted in
    // order.
    then();
  }
  void showBarGetNewHeroWnd(const std::vector<Award>& heroes, Then then) override {
    shown.push_back("again" + list(heroes));
    then();
  }
  bool isShown(std::string_view name) const override { return name == window; }
};

// Sets up the globals that the model works with. The snapshot isn't set here: a test calls enter()
// for that, and answer() for changes on top of it.
class PlayerTest : public testing::Test {
 protected:
  PlayerTest() {
    g_GameStateMachine = &machine;
    g_Screens = &screens;
    // The server's time in seconds and its time zone in hours. Tests of time count from this
    // 1,000,000.
    g_GameEnv = {1'000'000, 8};
    g_Self = std::make_unique<mxSelfRole>();
    // Requests go nowhere; each is noted as its name, a space and its record as JSON.
    g_SendRequest = [this](std::string_view message, Json record) {
      sent.push_back(std::string(message) + " " + toText(record));
    };
  }
  // The globals point to members of this fixture, and the lambda holds this, so they are let go
  // before the members are destroyed.
  ~PlayerTest() override {
    g_GameData.reset();
    g_Self.reset();
    g_GameStateMachine = nullptr;
    g_Screens = &g_NoScreens;
    g_SendRequest = [](std::string_view, Json) {};
  }

  // Text that isn't JSON fails the test, which then goes on with an empty value.
  static Json parsed(std::string_view text) {
    const std::optional<Json> value = parseJson(text);
    EXPECT_TRUE(value) << text;
    return value.value_or(Json());
  }
  static void enter(std::string_view snapshot) { g_GameData.set(fromJson<GameData>(parsed(snapshot))); }
  static void answer(std::string_view record, std::string_view message = "GS_Test_Ack", bool showAward = true) {
    g_Self->kDataChange->update(parsed(record), message, showAward);
  }

  ManualClock clock;
  mxGameStateMachine machine;
  NotedScreens screens;
  std::vector<std::string> sent;
};
