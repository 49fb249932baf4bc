/*
 * Checks how the campaign's tables are searched: which stage follows which, who stands where in an
 * enemy team, and which page of targets is shown. The expected ids come from the game's own data,
 * so editing that data can break these tests. One small team table is built by hand for its edge
 * cases.
 */
#include <gmock/gmock.h>

#include "game_tables.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/modes/force_tables.h"

using testing::ElementsAre;

class Campaign : public GameTables {};

TEST_F(Campaign, StagesFollowEachOtherAcrossChapters) {
  const struct {
    // 0 asks for the first stage. 10006 ends its chapter and leads into the next; 360009 ends the
    // campaign, and 10007 does not exist, so both give 0.
    int id, next;
  } cases[] = {{0, 10001}, {10001, 10002}, {10006, 20001}, {20009, 30001}, {360009, 0}, {10007, 0}};
  for (const auto& [id, next] : cases) EXPECT_EQ(mxForceLevelTable.getNextId(id), next) << id;
  EXPECT_EQ(mxForceLevelTable.getLastId(2), 20009);
  EXPECT_EQ(mxForceLevelTable.getFirstId(37), 0);
  EXPECT_EQ(mxForceLevelTable.getForceId(5), -1);
  EXPECT_EQ(mxForceEliteLevelTable.getNextId(0), 1001);
  EXPECT_EQ(mxForceEliteLevelTable.getNextId(1005), 2001);
  EXPECT_EQ(mxForceEliteLevelTable.getRecordByIndex(6)->id, 2001);
  EXPECT_EQ(mxForceTable.getVersionMax(), 36);
}

TEST_F(Campaign, TeamsTellWhoStandsWhere) {
  EXPECT_THAT(mxForceNpcTable.getLevelHeroList(101061),
              ElementsAre(NpcPlace{2, 1}, NpcPlace{2, 3}, NpcPlace{4102, 5}, NpcPlace{22, 7}, NpcPlace{22, 9}));
  EXPECT_THAT(mxForceNpcTable.getLevelHeroList(101011), ElementsAre(NpcPlace{3, 5}));
  EXPECT_EQ(mxForceNpcTable.getBossIndex(101061), 5);
  EXPECT_EQ(mxForceNpcTable.getNpcLevelStr(101041), text(10014, 2));
  EXPECT_EQ(mxForceNpcTable.getNpcLevelStr(5), "");

  NpcTeams teams{"qn_teams", by<&NpcTeamRow::id>};
  // An empty place is skipped, and the place is the number after p. Boss 5 fits nobody in this
  // team, which gives -1.
  teams.read(*parseJson(R"([{"id":1,"p1":"","p3":7,"boss":5}])"));
  EXPECT_THAT(teams.getLevelHeroList(1), ElementsAre(NpcPlace{7, 3}));
  EXPECT_EQ(teams.getBossIndex(1), -1);
}

TEST_F(Campaign, PerfectChaptersReachTargetsPageByPage) {
  const auto page = [](int claimed) { return mxForceTargetTable.getListByTarget(claimed).front().target; };
  EXPECT_EQ(page(0), 4);
  // A page turns only when its last target is claimed: 5 stays on the first, 12 moves on to 16,
  // and 36 keeps the last page.
  EXPECT_EQ(page(5), 4);
  EXPECT_EQ(page(12), 16);
  EXPECT_EQ(page(36), 28);
  // The lower bound is left out and the upper one counts.
  EXPECT_EQ(mxForceTargetTable.getRecordBetween(4, 8)->target, 8);
  EXPECT_EQ(mxForceTargetTable.getRecordBetween(4, 7), nullptr);
  EXPECT_EQ(mxForceTargetTable.getRecordBetween(36, 36), nullptr);
}
