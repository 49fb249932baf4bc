// The whole client, in the game, with its practice server: for tests of what windows do.
//
//   TEST_F(InGame, ARenameCostsACard) {
//     enter(kVeteran);                                   // without a file: a new player
//     change(R"({"give": [[3, 4070401, 1]]})");          // what a player's file may say: tools/drive/player_file.h
//     showChangeNameWnd();
//     tap("btnOk");                                      // how controls are named: tools/drive/finder.h
//     play("until closed qnChangeNameWnd");              // any lines of a script: tools/drive/main.cpp
//     EXPECT_EQ(read("lbName"), "Lu Xun");
//   }
//
// Time passes only in these calls. A touch that can't be made, a wait in vain and a fault inside a frame fail the test.
// Entering takes a moment: better one test that goes a longer way than many that take one step.
#pragma once
#include <gmock/gmock.h>

#include <filesystem>

#include "drive/bad_line.h"
#include "drive/driver.h"
#include "drive/finder.h"
#include "drive/player_file.h"
#include "drive/same_player.h"
#include "engine/files.h"
#include "engine/guard.h"
#include "engine/log.h"
#include "engine/scheduler.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamebase/language.h"
#include "gamebase/services.h"
#include "gamebase/text.h"
#include "gamebase/version.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamecore/requests.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/login/native_login.h"

inline const std::string kVeteran = "tests/players/veteran.json";
// Opens what the game itself keeps closed: artifacts, talismans, equipment stars, the mirage.
inline const mxVersionMgr kLatestContent{"v3.0"};

class InGame : public testing::Test {
 protected:
  explicit InGame(const mxVersionMgr& content = mxVersionMgr()) : device(content) {
    setFaultReporter([](const std::string& fault) { ADD_FAILURE() << "fault: " << fault; });
  }

  // At the end the client must know the player as the server keeps him: what an answer has failed to bring shows here.
  void TearDown() override {
    if (!hasEntered_ || fakesState_ || HasFailure() || !g_MainScene || !g_MainScene->isRunning()) return;
    std::string lacking;
    for (int looks = 0; looks < 50 && !(lacking = differencesFrom(driver.player())).empty(); ++looks) wait(0.1);
    EXPECT_EQ(lacking, "");
  }
  // For a test that sets the client's state, or the server's, behind the back of the other.
  void fakeState() { fakesState_ = true; }

  void enter(const std::string& playerFile = {}) {
    driver.enter(playerFile);
    hasEntered_ = true;
  }
  // Changes the player on the server; the client learns of it as a whole.
  void change(std::string_view file) {
    layOver(driver.player(), parsed(file));
    g_SendRequest("GS_Game_Data_Req", json::object());
    wait(0.1);
  }

  static Json parsed(std::string_view text) { return parseJson(text).value(); }

  void play(const std::string& script) {
    for (const Command& command : readScript(script)) driver.run(command);
  }
  void tap(const std::string& control) { driver.tap(control); }
  // And leaves time for the answer and the next window.
  void press(const std::string& control, double seconds = 0.4) {
    tap(control);
    wait(seconds);
  }
  void type(const std::string& box, const std::string& text) { play("type " + box + " \"" + text + '"'); }
  // A place that no control names.
  static void touchAt(Vec2 at) {
    stage().touchDown(at);
    stage().touchUp(at);
  }
  void hold(const std::string& control, double seconds) {
    driver.awaitTouches();
    const Vec2 at = middleOf(control);
    stage().touchDown(at);
    wait(seconds);
    stage().touchUp(at);
    wait(0.1);
  }
  // The practice store asks before it sells: yes, where it does.
  void agreeToPay() {
    wait(0.5);
    if (!isShown("qnMessageNewBoxWnd") || read("lbHint") != text(12993)) return;
    tap("btnYellow");
    wait(0.5);
  }
  void wait(double seconds) { driver.wait(seconds); }
  void passDays(double days) { driver.passDays(days); }
  BadLine& line() { return driver.line(); }
  void until(const std::string& window) { play("until window " + window); }
  // A link, as tasks and events have them.
  void follow(std::string_view link, const std::string& window) {
    execLink(link);
    until(window);
    wait(0.3);
  }

  static void closeAllBut(std::string_view window) { g_MainScene->hideAllWnd(g_Windows.findExistWin(window)); }
  static bool isShown(std::string_view window) { return g_Windows.isShown(window); }
  static std::string top() { return g_Windows.top()->winName(); }
  static bool sees(const std::string& control) { return findControl(control) != nullptr; }
  template <class Kind = Node>
  static Kind& control(const std::string& name) {
    if (auto* const found = dynamic_cast<Kind*>(findControl(name))) return *found;
    throw Failure("there is no " + name + "\n" + dumpScreen());
  }
  static std::string read(const std::string& name) { return textOf(control(name)); }
  // How much of a thing the player has, or of a money.
  static long long owned(int type, int id) { return g_Self->kDataChange->getResourceByType(type, id); }
  static long long owned(int money) { return owned(EResourceType::Money, money); }
  static std::string toast() { return textOf(stage().overlay().at("toast/lbText")); }
  static Vec2 middleOf(const std::string& name) { return control(name).middle(); }
  // Whether the client has sent that request, so far; `log.lines.clear()` forgets.
  bool hasSent(std::string_view request) const { return !sent(request).is_null(); }
  Json sent(std::string_view request) const { return lastRequest(log.lines, request); }
  int timesSent(std::string_view request) const {
    return int(
        std::ranges::count_if(log.lines, [&](const auto& line) { return !lastRequest({line}, request).is_null(); }));
  }

 public:
  // Every test has a new device, and leaves nothing to those that run after it.
  struct NewDevice {
    explicit NewDevice(const mxVersionMgr& content) {
      g_VersionMgr = content;
      forget();
    }
    ~NewDevice() {
      setFaultReporter(nullptr);
      stage().overlay().removeChildren();
      stage().replaceScene(make<Node>());
      g_Windows.updateExistWinTable(0);  // freed windows live to the end of the frame
      scheduler().setTimeScale(1);
      g_SendRequest = [](std::string_view, Json) {};
      setLanguageConfig(language);
      g_VersionMgr = mxVersionMgr();
      forget();
    }
    static void forget() {
      settings().clear();
      for (const auto& file : std::filesystem::directory_iterator(writableFolder())) remove_all(file);
      g_NativeLogin = {};
      g_Services = {};
    }
    const ELanguageType language = g_eLanguage;
  };

 protected:
  LogCapture log;
  NewDevice device;
  Client client;
  Driver driver{client};

 private:
  bool hasEntered_ = false, fakesState_ = false;
};
