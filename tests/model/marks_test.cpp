// What has opened for the player, what waits for him, what he has not seen yet, and where things come from.
#include "engine/files.h"
#include "engine/settings.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/red_point_handler.h"
#include "player.h"

using testing::ElementsAre;

namespace {
class MarksTest : public PlayerTest {
 protected:
  // Every player is another one to the device.
  void play(int level, int passed, std::string_view more = "") {
    // Static, so the number runs on through all tests of the process. Marks are stored under the
    // player's id, and a repeated id would find those of an earlier test.
    static int roleId = 500;
    // The text in more is put in right behind ForceInfo, so it must begin with a comma.
    enter(R"({"RoleBaseInfo": {"RoleId": )" + numText(++roleId) + R"(, "Level": )" + numText(level) +
          R"(}, "ForceInfo": {"LevelId": )" + numText(passed) + "}" + std::string(more) + "}");
    g_Self->onAfterEnterGame();
  }
  // As after leaving the game and coming back.
  void comeBack() {
    // Only the role object is new. The game data stay, so the player's id is the same and his
    // stored marks are found again.
    g_Self = std::make_unique<mxSelfRole>();
    g_Self->onAfterEnterGame();
  }
};
}  // namespace

TEST_F(MarksTest, FunctionsOpenByLevelAndByChapter) {
  const auto locked = [&](EFuncType func, int level, int passed) {
    play(level, passed);
    return mxFunHelper.isLockNoTip(func);
  };
  // Formation opens at level 14 whatever has been passed. Idle goes by the campaign alone: level
  // 80 doesn't help at 10005, while level 1 is enough at 10006.
  EXPECT_TRUE(locked(EFuncType::Formation, 13, 0));
  EXPECT_FALSE(locked(EFuncType::Formation, 14, 0));
  EXPECT_TRUE(locked(EFuncType::Idle, 80, 10005));
  EXPECT_FALSE(locked(EFuncType::Idle, 1, 10006));
  EXPECT_TRUE(locked(EFuncType::Mirage, 100, 360009));  // not in this version
  EXPECT_FALSE(locked(EFuncType::ForceElite, 1, 360009));
  EXPECT_TRUE(mxFunHelper.isLegionLockNoTip(ElegionFuncType::Dinner));
}

TEST_F(MarksTest, FunctionsAreAnnouncedInTheirOrder) {
  play(12, 10006, R"(, "FuncAwardInfo": {"FuncList": [54]})");
  EXPECT_EQ(mxFunctionUnlockTable.getNextFunction()->id, EFuncType::DailyTask);
  // Asks for the function that opens at exactly this level, so 13, where none does, gives a null
  // pointer.
  EXPECT_EQ(mxFunctionUnlockTable.getCurNewFunction(14)->id, EFuncType::Formation);
  EXPECT_EQ(mxFunctionUnlockTable.getCurNewFunction(13), nullptr);
  EXPECT_EQ(mxFunctionUnlockTable.getMainLevelFunction()->id, EFuncType::Idle);
  // A stored 0 marks function 31 as announced, and the next one that the campaign has opened takes
  // its place.
  setConfigValue(numText(g_Self->getPlayerId()) + "_newfun_31", 0);
  EXPECT_EQ(mxFunctionUnlockTable.getMainLevelFunction()->id, EFuncType::Peerage);
  // The neighbours of level 12 in the order of unlocking: the one at 10 behind it and Formation at
  // 14 ahead.
  const auto [last, next] = mxFunctionUnlockTable.getLastAndNextRecord();
  EXPECT_EQ(last->unlockVal, 10);
  EXPECT_EQ(next->id, EFuncType::Formation);
}

TEST_F(MarksTest, BadgesAppearOnceForEachPlayer) {
  play(12, 10006);
  // Refers into the present role and dangles once g_Self is replaced below, which is why the later
  // lines go through g_Self again.
  const mxNewTagHandler& tags = *g_Self->kNewTagHandler;
  EXPECT_TRUE(tags.isNewTag(ENewTagType::Friend));
  EXPECT_FALSE(tags.isNewTag(ENewTagType::Tech));
  g_Self->kNewTagHandler->setStateValue(ENewTagType::Friend, NEWTAG_STATE_OPENED);
  g_Self = std::make_unique<mxSelfRole>();
  // This early check must not take the badge for a new one and write over the stored "opened"
  // state.
  g_Self->kNewTagHandler->checkNewTag();  // news of the player may come while the game is still loading
  g_Self->onAfterEnterGame();
  EXPECT_FALSE(g_Self->kNewTagHandler->isNewTag(ENewTagType::Friend));
  EXPECT_TRUE(g_Self->kNewTagHandler->isNewTag(ENewTagType::Idle));
  answer(R"({"DataChange": {"RoleBaseInfo": {"RoleId": 1, "Level": 15}}})");
  EXPECT_TRUE(g_Self->kNewTagHandler->isNewTag(ENewTagType::Tech));
  answer(R"({"DataChange": {"RoleBaseInfo": {"RoleId": 1, "Level": 13}}})");  // closed again, and never looked at
  EXPECT_FALSE(g_Self->kNewTagHandler->isNewTag(ENewTagType::Tech));
  // Another player on the same device has marks of his own, so Friend is new again.
  play(12, 10006);
  EXPECT_TRUE(g_Self->kNewTagHandler->isNewTag(ENewTagType::Friend));
}

TEST_F(MarksTest, EventsAreNewUntilTheyWereOpened) {
  const char* events =
      R"(, "OperateInfo": {"JiZiList": [{"BaseInfo": {"UUID": "205"}}, {"BaseInfo": {"UUID": "301"}}]})";
  play(12, 0, events);
  // What an earlier visit left: one event is over, and another only looks like one that runs.
  const std::string file = writableFolder() + numText(g_Self->getPlayerId()) + "_normalActUUIDList";
  // 205 is part of the text "1205", so ids must be compared whole. 101 belongs to no running
  // event. The file is written after play, which settles the player's id in its name, and before
  // comeBack, which reads it.
  writeFile(file, "101,1205,301,");
  comeBack();
  mxNewTagHandler& tags = *g_Self->kNewTagHandler;
  EXPECT_TRUE(tags.isActUnRead("205"));
  EXPECT_FALSE(tags.isActUnRead("301"));
  EXPECT_TRUE(tags.hasActNewTag());
  tags.setActRead("205");
  EXPECT_FALSE(tags.hasActNewTag());
  // Ids without a running event are gone from the file: 101 and 1205 are dropped, 301 stays and
  // 205 is added behind it.
  EXPECT_EQ(readFile(file), "301,205,");
}

TEST_F(MarksTest, DailyMarksLastTheServersDay) {
  play(12, 0);
  const mxSetHandler& marks = *g_Self->kSetHandler;
  // A mark is kept for each number by itself, so seeing 2 leaves 1 due.
  marks.TiliRequire.setSeen(2);
  EXPECT_FALSE(marks.TiliRequire.isDue(2));
  EXPECT_TRUE(marks.TiliRequire.isDue(1));
  // 86400 seconds are one full day, so the mark has run out whatever the hour was.
  clock.advance(86400);
  EXPECT_TRUE(marks.TiliRequire.isDue(2));
  // A switch that was never set counts as on. Its arguments become parts of the settings key, as
  // the check of "_JiZi_event_3" shows.
  EXPECT_TRUE(marks.JiZi.isOn("event", 3));
  marks.JiZi.set(false, "event", 3);
  EXPECT_FALSE(marks.JiZi.isOn("event", 3));
  EXPECT_EQ(getConfigValue(numText(g_Self->getPlayerId()) + "_JiZi_event_3"), "0");
  play(12, 0);
  EXPECT_TRUE(g_Self->kSetHandler->JiZi.isOn("event", 3));
}

TEST_F(MarksTest, RedPointsFollowOnceASecond) {
  play(12, 0);
  const mxRedPointHandler& points = *g_Self->kRedPointHandler;
  EXPECT_TRUE(points.hasRedPoint(ERedPointType::HeroFashion));
  answer(R"({"DataChange": {"EquipFrag": {"Update": [{"Id": 1040101, "Count": 20}]}}})");
  // The points are worked out at intervals and not at each change, so the fragments don't show yet
  // in this update. After 1.5 seconds the next round is due and finds them.
  g_Self->update();
  EXPECT_FALSE(points.hasRedPoint(ERedPointType::Bag));
  clock.advance(1.5);
  machine.update();
  g_Self->update();
  EXPECT_TRUE(points.hasRedPoint(ERedPointType::Bag));
  EXPECT_FALSE(points.hasRedPoint(ERedPointType::City));  // fragments alone do not call there
}

TEST_F(MarksTest, SourcesAreListedOpenOnesFirst) {
  constexpr int item = 880001;
  // Added in the order Shop2, Sign, Bar, so the results below can't come from the order of adding.
  // Shop2 opens at level 20: at 19 it is locked and falls to the end of the list.
  mxGetWayItemTable.addComonItem(item, EItemGetWayType::GetWay_Shop2, EResourceType::Item);
  mxGetWayItemTable.addComonItem(item, EItemGetWayType::GetWay_Sign, EResourceType::Item);
  mxGetWayItemTable.addComonItem(item, EItemGetWayType::GetWay_Bar, EResourceType::Item);
  const auto ways = [&](int level) {
    play(level, 0);
    std::vector<int> ways;
    for (const WayEntry& way : g_Self->kGetWayHandler->getWaysNoForce(EResourceType::Item, item))
      ways.push_back(way.wayType);
    return ways;
  };
  EXPECT_THAT(ways(20),
              ElementsAre(EItemGetWayType::GetWay_Bar, EItemGetWayType::GetWay_Shop2, EItemGetWayType::GetWay_Sign));
  EXPECT_THAT(ways(19),
              ElementsAre(EItemGetWayType::GetWay_Bar, EItemGetWayType::GetWay_Sign, EItemGetWayType::GetWay_Shop2));
}

TEST_F(MarksTest, ALevelIsOfferedWhereItServesBest) {
  const auto best = [&](std::initializer_list<int> levels) {
    // The table is shared and keeps what was added, so each call uses a fresh item number;
    // otherwise the levels of earlier calls would join in.
    static int item = 880100;
    ++item;
    for (const int level : levels)
      mxGetWayItemTable.addItemNewWays(item, EItemGetWayType::GetWay_ForceAward, level / 10000, level,
                                       EResourceType::Item);
    return g_Self->kGetWayHandler->getWaysMaxForce(EResourceType::Item, item);
  };
  play(20, 20004,
       R"(, "TrialBossInfo": {"BossList": [{"BossId": 1, "Level": 6}]}, "ForceEliteInfo": {"LevelId": 1007})");
  // Level 10003 has 3 stars and 10006 has 2, while the campaign stands at 20004. So 10003 goes
  // first, 10006 goes before the unreached 20009, and among unreached levels the nearer one wins.
  g_GameData.edit().ForceInfo.edit().ForceList = {{.ForceId = 1, .LevelList = {{10003, 3}, {10006, 2}}}};
  EXPECT_EQ(best({10003, 10006, 20009}), 10003);  // can be swept
  EXPECT_EQ(best({10006, 20009}), 10006);
  EXPECT_EQ(best({20009, 20006}), 20006);
  EXPECT_EQ(best({}), 0);

  constexpr int item = 880200;
  // The elite campaign stands at 1007, so 1005 is within reach and 1010 is not.
  for (const int level : {1005, 1010})
    mxGetWayItemTable.addItemNewWays(item, EItemGetWayType::GetWay_ForceElite, 1, level, EResourceType::Item);
  EXPECT_EQ(g_Self->kGetWayHandler->getWaysForceElite(EResourceType::Item, item), 1005);
  EXPECT_EQ(g_Self->kGetWayHandler->getWaysForceElite(EResourceType::Mowen, item), 0);  // another thing of that number
  // Six sources are added, but the player has only boss 1, at level 6. That rules out boss 2 and
  // layer 8 and leaves layers 5 and 2, the higher one first.
  for (const int layer : {2, 5, 8})
    for (const int boss : {1, 2})
      mxGetWayItemTable.addItemNewWays(item, EItemGetWayType::GetWay_TrialBoss, boss, layer, EResourceType::Item);
  const auto layers = g_Self->kGetWayHandler->getWaysTrialBosss(EResourceType::Item, item);
  ASSERT_EQ(layers.size(), 2u);
  EXPECT_EQ(layers[0].levelId, 5);
  EXPECT_EQ(layers[1].levelId, 2);
}

TEST_F(MarksTest, SourcesOfOnePlayerGoWithHim) {
  play(12, 0, R"(, "OperateInfo": {"RechargeGiftList": [{"GoodsList": [{"AwardList": [[3, 880300, 1]]}]}]})");
  EXPECT_EQ(mxGetWayItemTable.getWays(880300).size(), 1u);
  // Destroying the old role must take its gifts out of the shared table. The new role hasn't
  // entered the game, so it adds none of its own.
  g_Self = std::make_unique<mxSelfRole>();
  EXPECT_TRUE(mxGetWayItemTable.getWays(880300).empty());
}
