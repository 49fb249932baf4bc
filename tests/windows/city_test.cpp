/*
 * Walks through the city, the main window's home tab, and checks that its buttons appear with
 * progress and lead where their marks promise. Two walkers do most of the searching: followMarks()
 * goes from one "new" mark to the next through the windows, and followPoints() opens the entries
 * that have a red point. Both look at the live node tree, and comeHome() brings the game back to a
 * bare main window between the visits.
 */
#include "engine/button.h"
#include "engine/lists.h"
#include "gamebase/text.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/player_key.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/main/city_entries.h"
#include "gamelogic/main/screens.h"
#include "in_game.h"
#include "practice/world.h"

namespace {
class City : public InGame {
 protected:
  static bool isInView(const Node& node) {
    const Vec2 middle = node.middle();
    // Only ancestors that clip can hide a node that is otherwise shown, for instance one scrolled
    // out of a list. The node's middle decides.
    for (const Node* around = node.parent(); around; around = around->parent())
      if (around->clips && !around->covers(middle)) return false;
    return true;
  }
  // The first "new" mark that he sees below a node, whatever the tabs of the main window say.
  static Node* newMark(Node& node) {
    // A hidden node ends the search for its whole branch, and so does "hud", which holds the main
    // window's tabs.
    if (!node.visible || node.name == "hud") return nullptr;
    if (node.name == "new") return isInView(node) ? &node : nullptr;
    for (const auto& child : node.children())
      if (Node* const mark = newMark(*child)) return mark;
    return nullptr;
  }
  static Button* buttonIn(Node& node) {
    // The node itself is tried before its children, so the outermost shown button wins.
    if (auto* const button = dynamic_cast<Button*>(&node); button && node.isShown()) return button;
    for (const auto& child : node.children())
      if (Button* const button = buttonIn(*child)) return button;
    return nullptr;
  }
  void follow(const Node& mark) {
    // A mark is no button itself. Going upwards, the first ancestor with a shown button in its
    // branch gives the nearest one, and that is touched. Without one nothing happens, and the
    // limit on steps in followMarks() ends the search.
    for (Node* around = mark.parent(); around; around = around->parent())
      if (Button* const button = buttonIn(*around)) {
        touchAt(button->middle());
        return wait(0.5);
      }
  }

  // From window to window, as far as they lead.
  void followMarks() {
    // Marks in view come first. In the event window some may be scrolled away, so its tabs are
    // dragged at most 30 times. The walk ends when neither helps, or after 50 steps.
    for (int steps = 0, drags = 0; steps < 50; ++steps)
      if (Node* const mark = newMark(*g_Windows.top()))
        follow(*mark);
      else if (isShown("qnOperateWnd") && drags < 30)
        play("drag listTabs 0 250"), ++drags;
      else
        return;
  }

  void comeHome() {
    showMain();
    // The second round closes what has opened by itself during the first wait.
    for (int twice = 0; twice < 2; ++twice) {
      closeAllBut("qnMainWnd");
      wait(1.1);
    }
  }

  // Whatever has a red point opens a window in which something is marked, too.
  void followPoints() {
    int followed = 0;
    for (const CityEntry& entry : cityEntries()) {
      // The tap before may have left windows open, and they would hide the next entry.
      comeHome();
      const std::string name = entry.name;
      if (!entry.press || !sees(name + "/point") || name == "btnNewFunc") continue;  // that one opens the award itself
      tap(name + "/button");
      wait(0.5);
      EXPECT_TRUE(isMarked(*g_Windows.top())) << name << " leads to " << top();
      ++followed;
    }
    // Without one followed entry the loop would have checked nothing and still passed.
    EXPECT_GT(followed, 0);
  }
  static bool isMarked(const Node& node) {
    // Unlike newMark() this ignores clipping, so a mark further down in a list counts too.
    return node.visible && (node.name == "point" || node.name == "new" ||
                            std::ranges::any_of(node.children(), [](const auto& child) { return isMarked(*child); }));
  }
};
}  // namespace

TEST_F(City, GrowsWithThePlayer) {
  enter();
  comeHome();
  for (const char* closed : {"btnEvent", "btnBag", "btnMail", "btnPreview", "btnArena", "btnLegion", "btnList"})
    EXPECT_FALSE(sees(closed)) << closed;
  tap("btnArenaLocked");
  until("qnLockTipWnd");
  comeHome();
  change(R"({"data": {"RoleBaseInfo": {"Level": 5}}})");
  comeHome();
  EXPECT_TRUE(sees("btnBag"));
  EXPECT_FALSE(sees("btnMail"));
  // Level 5 has opened the bag but not the mail; that takes a stage won as well.
  change(R"({"passed": 20001})");
  comeHome();
  EXPECT_TRUE(sees("btnMail") && sees("btnNotice") && sees("btnPreview"));

  // The buttons have two pages: btnUp replaces the one with the bag by the one with the events,
  // and btnDown brings it back.
  tap("btnUp");
  EXPECT_FALSE(sees("btnBag"));
  EXPECT_TRUE(sees("btnEvent"));
  tap("btnDown");
  EXPECT_TRUE(sees("btnBag"));
}

TEST_F(City, TheListTakesThePlaceOfTheTaskBarUntilTheTabIsChosen) {
  enter(kVeteran);
  comeHome();
  EXPECT_TRUE(sees("btnPeerage"));
  tap("btnList/button");
  EXPECT_FALSE(sees("btnPeerage"));
  EXPECT_TRUE(sees("btnTrain/new"));
  tap("btnTrain/button");
  // The visit itself clears the tag, and once home the list is folded and the task bar is back.
  EXPECT_FALSE(g_Self->kNewTagHandler->isNewTag(ENewTagType::Train));
  comeHome();
  EXPECT_FALSE(sees("btnTrain"));
  EXPECT_TRUE(sees("btnPeerage"));
}

TEST_F(City, TheTaskBarLeadsToItsTask) {
  enter(kVeteran);
  comeHome();
  // The task comes from the game's table, so its id and target stay right when the table changes.
  // A row of this type must exist, as the result is used unchecked.
  const PeerageTaskRow* const climb =
      findIn(mxPeerageUpgradeTaskTable.records, int(ETaskType::PataLevel), &PeerageTaskRow::type);
  change(fillText(R"({"data": {"PataInfo": {"Level": 11}, "PeerageInfo": {
                      "BaseInfo": {"PeerageId": %d}, "UpgradeTask": [{"TaskId": %d, "TaskType": %d}]}}})",
                  climb->peerageId, climb->id, climb->type));
  wait(0.5);
  EXPECT_EQ(read("lbProgress"), "11/" + numText(climb->targetN));
  // The floor is written into the server's data without a request from the client, so the bar must
  // follow the server's news by itself.
  driver.world().transact([this] { driver.world().edit(driver.player().id()).data.PataInfo.edit().Level = 12; });
  wait(0.5);
  EXPECT_EQ(read("lbProgress"), "12/" + numText(climb->targetN)) << "he has beaten another floor";

  fakeState();
  const auto show = [](int state, double reach) {
    g_GameData.edit().PeerageInfo.set(
        {{1}, {{.TaskId = 1, .TaskType = 102, .State = state, .Reach = reach, .Target = 10}}});
    g_GameEventMgr.sendEvent(Event_Peerage_Data_Ack);
  };
  // State 1 is a finished task: the bar shows a fixed text and glows instead of the count. State 0
  // with 3 of 10 shows the numbers again.
  show(1, 10);
  EXPECT_EQ(read("lbProgress"), text(11617));
  EXPECT_TRUE(sees("peerage/glow"));
  show(0, 3);
  EXPECT_EQ(read("lbProgress"), "3/10");
  tap("btnPeerage");
  until("qnBarWnd");
}

TEST_F(City, ADebtorIsWarnedAndThenSentOut) {
  enter(kVeteran);
  comeHome();
  EXPECT_FALSE(sees("btnWarning"));
  // The time runs out in 2.5 seconds. After 1.1 the warning must be there and the player still
  // logged in; then the login window follows without a touch.
  g_GameData.edit().VipShopInfo.edit().ChargebackInfo.set(
      {.State = EChargebackState::Danger, .ExpireTm = serverTime() + 2.5});
  wait(1.1);
  EXPECT_TRUE(sees("btnWarning"));
  EXPECT_FALSE(hasSent("GL_Game_LoginOut_Req"));
  until("mxLoginWnd");
}

TEST_F(City, RedPointsLeadToWhatWaitsForANewcomer) {
  enter();
  // Starts with 0 so that each id can be added with a comma in front and the list is valid JSON.
  std::string announced = "0";
  for (const FunctionRow& func : mxFunctionUnlockTable.records) announced += ", " + numText(func.id);
  change(R"({"passed": 30008, "data": {"RoleBaseInfo": {"Level": 20}, "FuncAwardInfo": {"FuncList": [)" + announced +
         "]}}}");
  followPoints();
}

TEST_F(City, RedPointsLeadToWhatWaitsForAVeteran) {
  enter(kVeteran);
  followPoints();
  comeHome();
  tap("btnHead");
  until("qnSetWnd");
}

// Whoever goes where the marks lead has seen everything, and the tab says so.
TEST_F(City, NoMarkSaysNewForGood) {
  enter();
  // Gives each function the same stored value, whatever earlier runs on this device have left.
  for (const EnumMember& func : enumMembers<EFuncType>()) setConfigValue(playerKey("_newfun_", func.value), 0);
  // Each pair raises level and progress together, so new functions open step by step and the marks
  // are cleared anew at each stage.
  for (const auto& [level, passed] :
       {std::pair{9, 20009}, {12, 30006}, {16, 50006}, {20, 60009}, {46, 160009}, {80, 300009}}) {
    SCOPED_TRACE(level);
    change(R"({"passed": )" + numText(passed) + R"(, "data": {"RoleBaseInfo": {"Level": )" + numText(level) + "}}}");
    comeHome();
    // Events come and go; their own windows are for other tests.
    g_GameData->OperateInfo->eachEvent(
        [](const OperateEvent& event) { g_Self->kNewTagHandler->setActRead(event.BaseInfo.UUID); });
    // One walk may not reach everything, so he goes again while the tab is marked. Fifty visits
    // are the limit; a mark that stays fails below with a picture of the screen.
    for (int visits = 0; visits < 50 && sees("tab1/new"); ++visits) {
      followMarks();
      comeHome();
    }
    ASSERT_FALSE(sees("tab1/new")) << dumpScreen();
  }
}

TEST_F(City, EveryEntryOfAVeteranLeadsSomewhere) {
  enter(kVeteran);
  for (const std::string entry :
       {"btnSmelt",   "btnBar",     "btnLegion", "btnArena",    "btnShop", "btnFriend", "btnRank",
        "btnMail",    "btnNotice",  "btnEvent",  "btnVip",      "btnBag",  "btnMiji",   "btnSeason",
        "btnNovice7", "btnPreview", "btnChat",   "btnHeroSoul", "btnTech", "btnAwake"}) {
    comeHome();
    // Some entries are in the folded list; it is opened when the button is not on the screen.
    if (!sees(entry)) tap("btnList/button");
    tap(entry + "/button");
    wait(0.5);
    EXPECT_FALSE(g_MainScene->isOnlyMainVisible()) << entry;
  }
}

TEST_F(City, HeroesAndCountersAnswerWhereverTheyAreTouched) {
  enter(kVeteran);
  comeHome();
  press("btnCityHero");
  EXPECT_TRUE(sees("words/tip_talk"));
  for (const auto& [slot, window] : {std::pair{"diamond", "qnVipShopWnd"}, {"tili", "qnGetWayWnd"}}) {
    comeHome();
    press(slot + std::string("/amount"));
    EXPECT_EQ(top(), window);
  }
}

TEST_F(City, HeroesRestApartAndWalkThroughNoHouse) {
  enter(kVeteran);
  comeHome();
  const auto& heroes = control("heroes").children();
  ASSERT_EQ(heroes.size(), 5u);
  std::map<const Node*, Vec2> before;
  std::set<float> seen;
  for (int second = 0; second < 120; ++second, wait(1)) {
    std::vector<Vec2> resting;
    for (const auto& hero : heroes) {
      // A hero rests if he is where he was a second ago and is not faded out. On the first pass
      // the map holds zero positions, so he counts as walking.
      if (std::exchange(before[hero.get()], hero->position) == hero->position && hero->opacity > 0)
        resting.push_back(hero->position);
      const float aside = std::abs(hero->position.x - 360);
      // The ways are within 80 of the middle at x 360 or more than 280 from it: 280 to 440, below
      // 80 and above 640. Houses fill the rest.
      EXPECT_TRUE(aside < 80 || aside > 280) << "he walks through a house at " << hero->position.x;
    }
    for (size_t i = 0; i < resting.size(); ++i)
      for (size_t k = 0; k < i; ++k) EXPECT_GT((resting[i] - resting[k]).length(), 90) << second;
    for (const Vec2 at : resting) seen.insert(at.x);
  }
  // The middle way is 160 wide, so a spread above 500 needs heroes that rest at the sides too.
  EXPECT_GT(*seen.rbegin() - *seen.begin(), 500) << "they keep to the middle";
}

TEST_F(City, TheDomainsButtonTellsWhenADaysYieldLiesReady) {
  line().hasOwnFields = true;  // when everything was last collected
  enter(kVeteran);
  comeHome();
  press("btnList/button");
  // Before the answer a missing point would prove nothing, so the check waits until the game has
  // asked.
  wait(2.5);  // the game asks for it by itself
  EXPECT_FALSE(sees("btnWorldMap/point"));
  passDays(1);
  wait(1.1);
  EXPECT_TRUE(sees("btnWorldMap/point"));
}
