// The player's state, and what answers change of it.
#include "player.h"

#include "engine/settings.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/time_handler.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::Field;
using testing::IsEmpty;

// No snapshot is set here, so every getter has to give its plain default without a model to read.
// The levels are 0, names are empty and lookups of a hero give nullptr.
TEST_F(PlayerTest, KnowsNothingBeforeTheSnapshotHasCome) {
  EXPECT_EQ(g_Self->getLevel(), 0);
  EXPECT_EQ(g_Self->getName(), "");
  // A need of 0 is refused as well: without a snapshot nothing is known to be enough, not even
  // nothing.
  EXPECT_FALSE(g_Self->kDataChange->hasEnoughCount(EResourceType::Money, EMoneyType::Gold, 0));
  EXPECT_EQ(ownHero(1001), nullptr);
  // An answer with changes that comes before the snapshot is dropped. Were it applied, g_GameData
  // would come to life with one currency in it and look like a complete player.
  answer(R"({"DataChange": {"Money": {"Update": [{"Id": 1, "Count": 5}]}}})");
  EXPECT_FALSE(g_GameData);
  // Head frame 0 and style 1 count as unlocked even when no data says so.
  EXPECT_TRUE(g_Self->isHeadFrameUnLocker(0));
  EXPECT_TRUE(g_Self->isStyleUnLocker(1));
}

// The handlers read the model at the moment of each event, so the texts in seen prove both the
// order of the events and how much of the answer was applied by then.
TEST_F(PlayerTest, ChangesPartByPartAndTellsOfEachAsItIsDone) {
  enter(R"({"MoneyList": [{"Id": 1, "Count": 5}, {"Id": 2, "Count": 7}], "ItemList": [{"Id": 8, "Count": 1}]})");
  std::vector<std::string> seen;
  // Declared after seen, the tokens are destroyed before the vector that the handlers write to.
  std::vector<EventToken> tokens;
  const std::pair<GameEvent, const char*> events[] = {{Event_Update_BaseInfo, "base"},
                                                      {Event_Update_Money, "money"},
                                                      {Event_Update_Item, "item"},
                                                      {Event_Update_Hero, "hero"},
                                                      {Event_Update_Data, "data"}};
  for (const auto& [event, name] : events)
    tokens.push_back(g_GameEventMgr.registerEvent(event, [&seen, name = std::string(name)] {
      // An entry is the event's name, the count of money 1 and the count of item 8. "base 5 1"
      // therefore means that neither money nor items had changed yet.
      seen.push_back(name + " " + numText(g_Self->kMoneyHandler->count(1)) + " " +
                     numText(g_Self->kItemHandler->count(8)));
    }));
  // The parts stand in another order here than they are applied in: the order is fixed by the
  // update, not by the record. Money 1 comes twice, and the last count, 3, holds with a single
  // event. Item 9 and hero 1001 aren't owned, and deleting them does no harm.
  answer(R"({"DataChange": {
    "Hero": {"Del": [1001]}, "Item": {"Del": [8, 9]},
    "Money": {"Update": [{"Id": 1, "Count": 6}, {"Id": 1, "Count": 3}, {"Id": 4, "Count": 1}]},
    "VipExpInfo": {"VipExp": 10}}})");
  EXPECT_THAT(seen, ElementsAre("base 5 1", "money 3 1", "item 3 0", "hero 3 0", "data 3 0"));
  // Who changed last stands last.
  std::vector<int> ids;
  // The list began as 1, 2. The update takes 1 to the end, and the new 4 follows it.
  for (const ResourceStack& stack : g_GameData->MoneyList) ids.push_back(stack.Id);
  EXPECT_THAT(ids, ElementsAre(2, 1, 4));
  EXPECT_TRUE(g_Self->kMoneyHandler->hasEnoughMoney(1, 3));
  // Money 3 has no entry, which is different from having 0 of it, so a need of 0 fails too. Having
  // exactly as much as is needed, as above, is enough.
  EXPECT_FALSE(g_Self->kMoneyHandler->hasEnoughMoney(3, 0));
}

// The answer that brings these awards isn't applied yet, so bHave tells what was owned before it:
// 1001 yes, 1002 no, although two of 1002 are coming.
TEST_F(PlayerTest, SortsAwardsByWhatWasOwnedBefore) {
  enter(R"({"HeroList": [{"HeroBaseInfo": {"TemplateId": 1001}}]})");
  const int green = 1020101, purple = 1040101;
  const std::vector<Award> awards{{EResourceType::Money, 2, 50},
                                  {EResourceType::Hero, 1002, 2},
                                  {EResourceType::Hero, 1001, 1},
                                  {EResourceType::Equip, green, 1},
                                  {EResourceType::Equip, purple, 3}};
  const AwardShow show = mxDataChange::sortAwards(awards);
  const auto hero = [](int id, bool had) { return AllOf(Field(&Award::id, id), Field(&Award::bHave, had)); };
  EXPECT_THAT(show.heroes, ElementsAre(hero(1002, false), hero(1001, true)));
  EXPECT_THAT(show.again, ElementsAre(hero(1002, false), hero(1001, true)));
  // Equipment is shown piece by piece: one award with a count of 3 gives three entries. The green
  // piece isn't among them.
  EXPECT_THAT(show.equips, ElementsAre(purple, purple, purple));
  EXPECT_EQ(show.others.size(), 3u);
  EXPECT_THAT(mxDataChange::sortAwards(awards, {.withRepeats = false}).again, IsEmpty());
}

// Here the answer is applied first, so both heroes are already owned when received() is asked. It
// still has to tell 1002, which this answer added, from 1001, which was there before.
TEST_F(PlayerTest, KnowsWhatAwardsHaveComeToOnceTheyAreHis) {
  enter(R"({"HeroList": [{"HeroBaseInfo": {"TemplateId": 1001}}]})");
  answer(R"({"DataChange": {"Hero": {"Add": [{"HeroBaseInfo": {"TemplateId": 1002}}]}}})");
  const std::vector<Award> awards{
      {EResourceType::Hero, 1001, 1}, {EResourceType::Hero, 1002, 3}, {EResourceType::Hero, 1002, 1}, diamonds(5)};
  const double one = fragmentsFor({EResourceType::Hero, 1001, 1}).count;
  const double other = fragmentsFor({EResourceType::Hero, 1002, 1}).count;
  // With a worth of 0 the fragments expected below would prove nothing.
  EXPECT_GT(one, 0);
  // Hero 1001 turns wholly into fragments. Of the three 1002 the first stays a hero and the other
  // two become 2 * other fragments; the later single 1002 is a repeat as well. The order of the
  // awards is kept.
  EXPECT_THAT(g_Self->kDataChange->received(awards),
              ElementsAre(Award{EResourceType::HeroFrag, 1001, one}, Award{EResourceType::Hero, 1002, 1},
                          Award{EResourceType::HeroFrag, 1002, 2 * other}, Award{EResourceType::HeroFrag, 1002, other},
                          diamonds(5)));
}

TEST_F(PlayerTest, TellsOfLevelsOnceTheFightIsOver) {
  std::vector<ESubRoleInfoType> told;
  g_ReportRole = [&](ESubRoleInfoType event) { told.push_back(event); };
  enter(R"({"RoleBaseInfo": {"RoleName": "Cao", "Level": 4, "VipLevel": 2}})");
  // Level 4 to 6 is told once, not once for each level. The next answer changes nothing but the
  // name and is told to nobody.
  answer(R"({"DataChange": {"RoleBaseInfo": {"RoleName": "Cao", "Level": 6, "VipLevel": 3}}})");
  answer(R"({"DataChange": {"RoleBaseInfo": {"RoleName": "Cao Cao", "Level": 6, "VipLevel": 3}}})");
  EXPECT_THAT(told, ElementsAre(ESubRoleInfoType::E_LVX, ESubRoleInfoType::E_VIPX));
  EXPECT_EQ(getConfigValue("set_skip_guide"), "1");
  // The level-up stays pending after the answer and is cleared by update(), so a fight can end
  // before it is shown.
  EXPECT_TRUE(g_Self->isNeedShowLevelUp());
  g_Self->update();
  EXPECT_FALSE(g_Self->isNeedShowLevelUp());
  // The global would otherwise keep a lambda that refers to told after this test has returned.
  g_ReportRole = [](ESubRoleInfoType) {};
}

// The fixture starts the server's time at 1,000,000 in time zone 8, which makes 8 * 3600 = 28800
// seconds.
TEST_F(PlayerTest, GoesByTheServersClock) {
  clock.advance(12.5);
  EXPECT_EQ(serverTime(), 1'000'012.5);
  EXPECT_EQ(g_Self->kTimeHandler->getTimeZoneDelt(), 28800);
  g_Self->kTimeHandler->setServerTime(2'000'000);
  // 2,018,000 - 2,000,000 = 18,000 seconds, which is five hours.
  enter(R"({"RoleCommonInfo": {"NextRefresh": 2018000}})");
  EXPECT_EQ(g_Self->kTimeHandler->getRefreshLeftTime().text, "05:00:00");
  EXPECT_EQ(g_Self->kTimeHandler->getArenaRefreshLeftTime(), "21:00:00");
}

// Nearly nothing is compared here: the test passes when no step crashes or throws. The texts are
// valid JSON, as enter() demands, but have wrong types, counts far out of range, a hero listed
// twice and a layout of thirteen places.
TEST_F(PlayerTest, BearsAnySnapshot) {
  const char* snapshots[] = {
      "[]",
      R"({"MoneyList": 7, "HeroList": {"x": {"HeroBaseInfo": []}}, "BattleLayout": [1, 2], "ForceInfo": "none"})",
      R"({"HeroList": [{"HeroBaseInfo": {"TemplateId": 1001, "Level": 1e300, "FV": "many"}, "EquipList": [[], 3]},
                       {"HeroBaseInfo": {"TemplateId": 1001, "Level": -5}}],
          "MoneyList": [{"Id": 1, "Count": -1e99}, {"Id": 1, "Count": 5}, null],
          "BattleLayout": {"FormationId": {}, "Layout": [1001, 1001, -7, 99999999999, null, "x", 1, 1, 1, 1, 1, 1, 1]},
          "OperateInfo": {"RechargeGiftList": [{"GoodsList": [{"AwardList": [[9999, -1, 1e99]]}]}]}})",
  };
  for (const char* snapshot : snapshots) {
    // Each snapshot goes the whole way: it is read, the handlers start from it, a frame passes,
    // and an answer as odd as the snapshot is applied on top.
    enter(snapshot);
    g_Self->onAfterEnterGame();
    g_Self->update();
    answer(R"({"DataChange": {"Hero": {"Update": [{}, {"HeroBaseInfo": {"TemplateId": "x"}}]}, "Money": []},
               "AwardList": [[5, 1001, 1e18], [4, 0, -3]]})");
  }
}
