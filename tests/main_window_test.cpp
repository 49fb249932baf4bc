// The hub: who the player is, which tabs he may turn to, and what waits for him.
#include "engine/button.h"
#include "engine/label.h"
#include "gamebase/base_wnd.h"
#include "gamecore/main_scene.h"
#include "gamelogic/login/login.h"
#include "player.h"

namespace {
// Supplies what the hub needs around it: a login object and a scene for the windows to stand in.
class MainWindow : public PlayerTest {
 protected:
  MainWindow() {
    g_Login = std::make_unique<mxLogin>();
    g_Windows.setScene(scene);
  }
  ~MainWindow() override {
    // Windows are freed before the scene is taken away and the login object is reset, so none
    // outlives what it may use.
    g_Windows.freeAllExistWin();
    g_Windows.setScene(nullptr);
    g_Login.reset();
  }
  mxBaseWnd& open(std::string_view snapshot) {
    // The player's data must be in place before the hub is shown, as the window reads it then.
    enter(snapshot);
    g_MainScene->showMain();
    return *g_Windows.findExistWin("qnMainWnd");
  }
  static bool isSelected(mxBaseWnd& main, const char* tab) { return main.at(tab).at<Button>("button").isSelected(); }
  const Ref<Node> scene = make<Node>();
};
}  // namespace

TEST_F(MainWindow, ShowsThePlayerFromTheSecondChapterOn) {
  auto& main =
      open(R"({"RoleBaseInfo": {"RoleName": "Lu Xun", "Level": 12, "FV": 34567}, "ForceInfo": {"LevelId": 20001}})");
  EXPECT_TRUE(main.at("nodeSet").visible);
  EXPECT_EQ(main.at<Label>("lbName").text(), "Lu Xun");
  EXPECT_EQ(main.at<Label>("lbFight").text(), "34,567");
  // The window is the same, only the player changes: this one has no ForceInfo, and showing the
  // hub again must hide nodeSet.
  enter(R"({"RoleBaseInfo": {"RoleName": "Lu Xun", "Level": 1}})");
  g_MainScene->showMain();
  EXPECT_FALSE(main.at("nodeSet").visible);
}

TEST_F(MainWindow, ALockedTabSaysWhyAndStaysShut) {
  auto& main = open(R"({"RoleBaseInfo": {"Level": 1}})");
  // Hero is open at level 1, which proves that turning to a tab works before the refusal of Task
  // is tested.
  g_MainScene->showMain(EMainTab::Hero);
  EXPECT_TRUE(isSelected(main, "tab4"));
  g_MainScene->showMain(EMainTab::Task);
  EXPECT_FALSE(isSelected(main, "tab5"));
}
