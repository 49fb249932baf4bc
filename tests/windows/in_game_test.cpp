// The short way into the game that other tests take, and the proofreader of the tour.
#include "in_game.h"

#include <fstream>
#include <sstream>

#include "drive/proofreader.h"
#include "drive/same_player.h"
#include "gamebase/layout.h"
#include "gamebase/layout_source.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/ws_handler.h"
#include "in_language.h"

using testing::ElementsAre;
using testing::HasSubstr;

TEST_F(InGame, ANewPlayerStandsInTheMainWindow) {
  enter();
  EXPECT_TRUE(g_MainScene->isOnlyMainVisible());
  EXPECT_EQ(g_Self->getLevel(), 1);
  EXPECT_EQ(at(sent("RS_Role_Create_Req"), "RoleName"), "Wanderer");
}

// The change carries nothing but a level. The name must outlast it: a partial record is laid over
// what the client knows and doesn't replace it.
TEST_F(InGame, AVeteranBringsHisTeam) {
  enter(kVeteran);
  EXPECT_EQ(g_Self->kFormation->getWorkingHeroCount(), 5);
  EXPECT_EQ(read("lbName"), "Wanderer");
  change(R"({"data": {"RoleBaseInfo": {"Level": 71}}})");
  EXPECT_EQ(g_Self->getLevel(), 71);
  EXPECT_EQ(g_Self->getName(), "Wanderer");
}

TEST_F(InGame, TheDriverTouchesAsAFingerDoes) {
  enter();
  Node& city = *g_Windows.top();
  const auto add = [&](const char* name, float length) {
    auto& button = city.add(make<Button>(), 99);
    button.name = name;
    button.position = {360, 740};
    button.place().width = button.place().height = length;
    // The capture refers to the node itself, not to the local name, so it stays good after the
    // lambda returns.
    button.onTap([&button] { button.remove(); });
  };
  add("broad", 90);
  tap("broad");
  EXPECT_FALSE(sees("broad"));
  // Lengths of 0 and 12 are too small for a finger, so tap must throw. The button is then still
  // there and has to be removed by hand before the next takes its name.
  for (const float length : {0.f, 12.f}) {
    add("point", length);
    EXPECT_THROW(tap("point"), Failure) << length;
    control("point").remove();
  }
}

// ElementsAre wants these findings in the order of the layout and no others. Of eight entries six
// are named: "Niv.5" doesn't pass for a key, and the hidden text isn't judged though it holds one.
TEST(Proofreader, FindsWhatAPlayerCouldNotRead) {
  addLayoutSource("misprints", R"(
    <column>
      <text>Niv.5 is fine</text>
      <text>Go to hero.name.77</text>
      <text>没有译文</text>
      <text width="60">Far too long for its room</text>
      <text width="90" lines="3">A congratulation</text>
      <row ground="kit/strip" width="200" height="50"><text lines="0">One line after the other, more than there is room for</text></row>
      <text visible="no">stringTable.1</text>
      <touch name="btnNowhere" ground="kit/pill" width="90" height="90"/>
    </column>)");
  const InLanguage english(ELanguageType::en);
  EXPECT_THAT(
      proofread(*LayoutReaderLoad("misprints")),
      ElementsAre(HasSubstr("shows a key"), HasSubstr("is not translated"), HasSubstr("is cut off"),
                  HasSubstr("breaks a word"), HasSubstr("leaves its box"), HasSubstr("btnNowhere does nothing")));
}

TEST_F(InGame, WhoRoamsFindsBackInAfterALogOut) {
  enter(kVeteran);
  for (const char* seed : {"1", "2", "3"}) {
    g_SendRequest("GL_Game_LoginOut_Req", json::object());
    // Without this wait the roaming could begin in the main scene that he is about to leave.
    driver.waitFor("the log-out", [] { return g_GameStateMachine->getCurrStateId() == GameState_Login; });
    play(std::string("roam 30 ") + seed);
    ASSERT_EQ(g_GameStateMachine->getCurrStateId(), GameState_Main) << seed;
  }
}

TEST_F(InGame, WhatWasLostWithAConnectionIsLearntWhenItIsBack) {
  enter(kVeteran);
  g_WsMsgHandler->dropConnection();
  // The gift goes into the server's record while the line is down. That the two differ is asserted
  // first, or the wait below could end with nothing learnt.
  layOver(driver.player(), parsed(R"({"give": [[1, 2, 500]]})"));
  ASSERT_THAT(differencesFrom(driver.player()), testing::HasSubstr("MoneyList"));
  driver.waitFor("his state", [this] { return differencesFrom(driver.player()).empty(); });
}

// A phone may end the game from then on, without another word.
TEST_F(InGame, WhatIsSetIsKeptBeforeTheGameIsSentAway) {
  setConfigValue("set_music_value", 37);
  client.hooks().enterBackground();
  // Read from the disk, as a getter could answer from memory. The number 37 is kept as text, hence
  // the quotes.
  std::stringstream kept;
  kept << std::ifstream(writableFolder() + "settings.json").rdbuf();
  EXPECT_THAT(kept.str(), testing::HasSubstr("\"37\""));
}
