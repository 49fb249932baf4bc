// A player in the game, for tests of his model and of what stands on it.
#pragma once
#include <gmock/gmock.h>

#include "engine/clock.h"
#include "engine/log.h"
#include "engine/stage.h"
#include "game_tables.h"
#include "gamebase/base_wnd.h"
#include "gamebase/events.h"
#include "gamebase/game_state_machine.h"
#include "gamecore/player/all_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamecore/requests.h"

// Builds the global player model for one test and clears it away afterwards. The constructor
// points the globals at members of the fixture, enter() loads a whole snapshot, and answer()
// applies a record of changes to it. Requests end up in `sent` as name, blank and JSON.
class PlayerTest : public GameTables {
 protected:
  PlayerTest() {
    g_GameStateMachine = &machine;
    g_GameEnv = {1'000'000, 8};
    g_Self = std::make_unique<mxSelfRole>();
    g_SendRequest = [this](std::string_view message, Json record) {
      sent.push_back(std::string(message) + " " + toText(record));
    };
  }
  ~PlayerTest() override {
    g_Windows.freeAllExistWin();
    g_GameData.reset();
    g_Self.reset();
    g_GameStateMachine = nullptr;
    // The former function holds `this`, which is about to be gone.
    g_SendRequest = [](std::string_view, Json) {};
    stage().overlay().removeChildren();  // toasts
  }

  static Json parsed(std::string_view text) {
    const std::optional<Json> value = parseJson(text);
    EXPECT_TRUE(value) << text;
    // A text that doesn't parse fails the test but doesn't stop it: the caller goes on with a null
    // value.
    return value.value_or(Json());
  }
  static void enter(std::string_view snapshot) { g_GameData.set(fromJson<GameData>(parsed(snapshot))); }
  static void answer(std::string_view record) { g_Self->kDataChange->update(parsed(record)); }

  ManualClock clock;
  LogCapture log;
  mxGameStateMachine machine;
  std::vector<std::string> sent;
};
