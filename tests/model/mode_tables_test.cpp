// The tables of modes and events: the look-ups with a rule of their own.
#include <gmock/gmock.h>

#include "game_tables.h"
#include "gamecore/contests/arena_tables.h"
#include "gamecore/contests/bgz_tables.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/contests/grade_tables.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/events/holiday_task_tables.h"
#include "gamecore/games/fusion_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/trade/bar_tables.h"

using testing::ElementsAre;

// Checks look-up rules against the filled tables behind the mx names, so many expected numbers
// come from table data and change along with it. Modes adds nothing to GameTables and only names
// the suite. Two tests, for the level pass and the idle drops, also read a few rows of their own,
// because there the order or the filter is the point.
class Modes : public GameTables {};

// The first page ends on day 7 and the second starts on day 9. The step from 7 must therefore skip
// 8, and the last day, 30, has to return itself.
TEST_F(Modes, LoginAwardsHaveTwoPages) {
  EXPECT_EQ(mxNoviceLoginTable.records7().back().day, 7);
  EXPECT_EQ(mxNoviceLoginTable.records30().front().day, 9);
  EXPECT_EQ(mxNoviceLoginTable.getNextDay(7), 9);
  EXPECT_EQ(mxNoviceLoginTable.getNextDay(30), 30);
}

TEST_F(Modes, TheLevelPassStandsAtTheStepReached) {
  EXPECT_EQ(mxZhlLevelTable.getCurIndex(1), 1);
  EXPECT_EQ(mxZhlLevelTable.getCurIndex(24), 2);
  EXPECT_EQ(mxZhlLevelTable.getCurIndex(100), 30);
  EXPECT_EQ(mxZhlLevelTable.getAllLowAwardCount(), 3000);
  // Built by hand to show the filter and the sorting together. The rows come in falling order and
  // 81 is left out as a level to come, so the range must be 20 to 80.
  ZhlLevels later{"qn_pass", leaveOutLevelsToCome, sortedBy<&ZhlLevelRow::pass>};
  later.read(*parseJson(R"([{"pass":81},{"pass":80},{"pass":20}])"));
  EXPECT_EQ(later.getMinAndMax().min, 20);
  EXPECT_EQ(later.getMinAndMax().max, 80);
}

TEST_F(Modes, ArenaRanksShareTheHonourOfTheirBand) {
  const struct {
    int rank, honour;
  } cases[] = {{0, 0}, {1, 2000}, {10, 700}, {11, 650}, {20, 650}, {5000, 5}, {5001, 0}};
  for (const auto& [rank, honour] : cases) {
    // Ranks 0 and 5001 lie outside the bands and give a null row, which counts as no honour. Ranks
    // 11 and 20 are the two ends of one band and both get 650.
    const ArenaDailyAwardRow* band = mxArenaDailyAwardTable.getRecord(rank);
    EXPECT_EQ(band ? band->rankMoney : 0, honour) << rank;
  }
}

// What the tavern tells of its odds is what it draws by.
TEST_F(Modes, PublishedOddsAreThoseOfThePools) {
  // Percentage of a pool's weight that falls to one rarity: weights 1 and 3 would give 25 and 75.
  // Rows of other pools are skipped before they count. Each remaining id needs a row in the hero
  // table, as the result is dereferenced unchecked.
  const auto share = [](const BarPools& pools, int pool, int rarity) {
    double all = 0, some = 0;
    for (const BarPoolRow& row : pools.records) {
      if (row.poolType != pool) continue;
      all += row.weight;
      if (mxHeroTable.getRecord(row.id)->rarity == rarity) some += row.weight;
    }
    return some / all * 100;
  };
  // The published odds are text, hence std::stod, and stand in the order SSR, SR, R. The tolerance
  // of 0.01 percentage points leaves room for rounding in the text.
  const auto check = [&](EBarTab tab, const BarPools& pools, int pool) {
    const BarProbabilityRow& told = *mxBarProbabilityTable.getRecord(tab);
    EXPECT_NEAR(share(pools, pool, ERarityType::SSR), std::stod(told.probability1), 0.01);
    EXPECT_NEAR(share(pools, pool, ERarityType::SR), std::stod(told.probability2), 0.01);
    EXPECT_NEAR(share(pools, pool, ERarityType::R), std::stod(told.probability3), 0.01);
  };
  check(EBarTab::Normal, mxBarPoolNormalTable, 3);
  check(EBarTab::Friend, mxBarPoolFriendTable, 1);
}

TEST_F(Modes, PoolsShowEachHeroOnce) {
  EXPECT_THAT(mxBarPoolCountryTable.getIdListByRarity(ERarityType::R, ECountryType::Wei),
              ElementsAre(1101, 1102, 1103, 1104, 1105));
  // Without a country the list covers all of them, so it is longer than the five heroes of Wei.
  EXPECT_EQ(mxBarPoolCountryTable.getIdListByRarity(ERarityType::R).size(), 20u);
  EXPECT_EQ(mxBarHopeHeroTable.getHeroLimitStar(4001), 7);
  EXPECT_EQ(mxBarHopeHeroTable.getHeroLimitStar(1101), 0);
}

TEST_F(Modes, ClueBoxesComeWithTheLevelAndTheBestLeads) {
  const auto boxes = mxBgzBoxTable.getRecords(EBgzBoxType::Big, 9);
  // Must be an ASSERT: front() and back() on an empty list would be undefined. The box with the
  // higher entry level comes first.
  ASSERT_EQ(boxes.size(), 10u);
  EXPECT_EQ(boxes.front()->inLvl, 2);
  EXPECT_EQ(boxes.back()->inLvl, 1);
}

TEST_F(Modes, CopiesOfABloodyHeroBecomeStars) {
  const struct {
    BloodyStar hero;
    int copies;
    BloodyStar then;
  } cases[] = {{{1, 0}, 1, {1, 1}}, {{1, 0}, 2, {2, 0}}, {{1, 0}, 5, {3, 0}},
               {{2, 1}, 6, {4, 0}}, {{2, 1}, 7, {4, 1}}, {{7, 0}, 10, {8, 2}}};
  for (const auto& [hero, copies, then] : cases)
    EXPECT_EQ(mxBloodyHeroStarTable.calFragToStar(hero, copies), then) << hero.star << "+" << copies;
  // Counts from nothing, so the first star costs a copy too: 1 + 2 + 3 = 6.
  EXPECT_EQ(mxBloodyHeroStarTable.calStarToFrag(3), 6);
  EXPECT_EQ(mxBloodySettleTable.getSettleLose(2), 1);
  EXPECT_EQ(mxBloodySettleTable.getSettleLose(56), 5);
}

TEST_F(Modes, GradeTargetsChangeWithTheMonth) {
  // Grade and level of the call stay the same here; only the second argument moves from 7 to 8,
  // and the first award changes. For 13 there is no list, and the result is empty rather than an
  // error.
  EXPECT_EQ(mxGradeTargetAwardTable.getAwardList(3, 7).front().id, 4017406);
  EXPECT_EQ(mxGradeTargetAwardTable.getAwardList(3, 8).front().id, 4017405);
  EXPECT_TRUE(mxGradeTargetAwardTable.getAwardList(3, 13).empty());
  EXPECT_EQ(mxGradeTargetAwardTable.getBigGradeId(15), 16);
  EXPECT_EQ(mxGradeTargetAwardTable.getBigGradeId(31), 31);
}

TEST_F(Modes, AMergedTileHasTheLevelOfItsExperience) {
  // Each level holds until the next one's threshold: 890 to 1779 is level 10, and 1780 is 11.
  // Experience far beyond the table stays at 30, while 9 is below the first level and gives null.
  const struct { int exp, level; } cases[] = {{10, 1}, {49, 3}, {890, 10}, {1779, 10}, {1780, 11}, {99999, 30}};
  for (const auto& [exp, level] : cases) EXPECT_EQ(mxFusionTable.getLevelRecordByExp(exp)->lv, level) << exp;
  EXPECT_EQ(mxFusionTable.getLevelRecordByExp(9), nullptr);
}

TEST_F(Modes, IdleLevelsFollowEachOther) {
  const struct {
    int id, last, passed;
  } cases[] = {{1001, 0, 0}, {1004, 1003, 0}, {1005, 1004, 1}, {2001, 1005, 1}, {2003, 2002, 1}, {30005, 30004, 30}};
  // A chapter counts as passed from its last level on: 1004 gives 0 and 1005 gives 1. The level
  // before 2001 is 1005, across the chapter border, and before 1001 stands a row with id 0, which
  // itself has none before it.
  for (const auto& [id, last, passed] : cases) {
    EXPECT_EQ(mxIdleLevelTable.getLastRecord(id)->id, last);
    EXPECT_EQ(mxIdleLevelTable.getPassChapterId(id), passed) << id;
  }
  EXPECT_EQ(mxIdleLevelTable.getLastRecord(0), nullptr);
  EXPECT_EQ(mxIdleLevelTable.getPassChapterId(0), 0);
  EXPECT_EQ(mxIdleChapterTable.getNextQualityRecord(1)->id, 5);
  EXPECT_EQ(mxIdleChapterTable.getNextQualityRecord(30), nullptr);
}

TEST_F(Modes, IdleDropsShowTheBestFirst) {
  IdleRandoms drops{"qn_drops", by<&IdleRandomRow::id>};
  drops.read(*parseJson(R"([{"id":1,"awardType":3,"templateId":4010401},{"id":1,"awardType":1,"templateId":1},
      {"id":1,"awardType":7,"templateId":1101},{"id":1,"awardType":3,"templateId":5032001}])"));
  std::vector<int> ids;
  for (const IdleRandomRow* row : drops.getRecords(1)) ids.push_back(row->templateId);
  // Sorted by award type, highest first: 7, 3, 3, 1. The rows are read in another order, so the
  // file's order alone would not pass.
  EXPECT_THAT(ids, ElementsAre(1101, 4010401, 5032001, 1));
}

TEST_F(Modes, PaidHolidayAwardsAddUp) {
  const auto all = mxHolidayTaskLevelTable.getAllHighAwardList();
  ASSERT_EQ(all.size(), 8u);
  EXPECT_EQ(all[0], (Award{EResourceType::Money, EMoneyType::Diamond, 1100}));
  EXPECT_EQ(all[1], (Award{EResourceType::Box, 3010002, 160}));
  EXPECT_EQ(mxHolidayTaskLevelTable.getAllHeroFragCount(), 80);
}
