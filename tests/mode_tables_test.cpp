// The tables of modes and events: the look-ups with a rule of their own.
#include <gmock/gmock.h>

#include "game_tables.h"
#include "gamecore/feature/activity_tables.h"
#include "gamecore/feature/arena_tables.h"
#include "gamecore/feature/bar_tables.h"
#include "gamecore/feature/bgz_tables.h"
#include "gamecore/feature/bloody_tables.h"
#include "gamecore/feature/fusion_tables.h"
#include "gamecore/feature/grade_tables.h"
#include "gamecore/hero/hero_table.h"

using testing::ElementsAre;

class Modes : public GameTables {};

TEST_F(Modes, LoginAwardsHaveTwoPages) {
  // The days jump from 7 to 9, so the next day is that of the next row and not simply day + 1. The
  // last day gives itself.
  EXPECT_EQ(mxNoviceLoginTable.records7().back().day, 7);
  EXPECT_EQ(mxNoviceLoginTable.records30().front().day, 9);
  EXPECT_EQ(mxNoviceLoginTable.getNextDay(7), 9);
  EXPECT_EQ(mxNoviceLoginTable.getNextDay(30), 30);
}

TEST_F(Modes, TheLevelPassStandsAtTheStepReached) {
  EXPECT_EQ(mxZhlLevelTable.getCurIndex(1), 1);
  EXPECT_EQ(mxZhlLevelTable.getCurIndex(24), 2);
  // A level beyond the last step stays at the last step, 30.
  EXPECT_EQ(mxZhlLevelTable.getCurIndex(100), 30);
  EXPECT_EQ(mxZhlLevelTable.getAllLowAwardCount(), 3000);
  // A table made here, with the filter and the order passed in, shows what reading does to rows:
  // 81 is left out, and 80 and 20 change places, so the ends are 20 and 80.
  ZhlLevels later{"qn_pass", leaveOutLevelsToCome, sortedBy<&ZhlLevelRow::pass>};
  later.read(*parseJson(R"([{"pass":81},{"pass":80},{"pass":20}])"));
  EXPECT_EQ(later.getMinAndMax().min, 20);
  EXPECT_EQ(later.getMinAndMax().max, 80);
}

TEST_F(Modes, ArenaRanksShareTheHonourOfTheirBand) {
  const struct {
    // Ranks 10 and 11 stand on both sides of a band's edge, while 11 and 20 share one band. Ranks
    // 0 and 5001 lie outside the bands.
    int rank, honour;
  } cases[] = {{0, 0}, {1, 2000}, {10, 700}, {11, 650}, {20, 650}, {5000, 5}, {5001, 0}};
  for (const auto& [rank, honour] : cases) {
    const ArenaDailyAwardRow* band = mxArenaDailyAwardTable.getRecord(rank);
    // No band means a null record, which counts here as no honour.
    EXPECT_EQ(band ? band->rankMoney : 0, honour) << rank;
  }
}

// What the tavern tells of its odds is what it draws by.
TEST_F(Modes, PublishedOddsAreThoseOfThePools) {
  // Percent of a pool's weight that falls to one rarity: weights 1 and 3 give the first 25. A pool
  // without rows makes 0 / 0, which is not a number and so fails the comparison below instead of
  // passing unnoticed.
  const auto share = [](const BarPools& pools, int pool, int rarity) {
    double all = 0, some = 0;
    for (const BarPoolRow& row : pools.records) {
      if (row.poolType != pool) continue;
      all += row.weight;
      // Each hero of the pool needs a row in the hero table, as the record is used without a
      // check.
      if (mxHeroTable.getRecord(row.id)->rarity == rarity) some += row.weight;
    }
    return some / all * 100;
  };
  const auto check = [&](EBarTab tab, const BarPools& pools, int pool) {
    // The published odds are texts in percent; the margin of 0.01 leaves room for rounding to two
    // decimals.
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
  // Without a country the list spans them all. The exact list and the exact size would both fail
  // if a hero came twice.
  EXPECT_EQ(mxBarPoolCountryTable.getIdListByRarity(ERarityType::R).size(), 20u);
  EXPECT_EQ(mxBarHopeHeroTable.getHeroLimitStar(4001), 7);
  EXPECT_EQ(mxBarHopeHeroTable.getHeroLimitStar(1101), 0);
}

TEST_F(Modes, ClueBoxesComeWithTheLevelAndTheBestLeads) {
  const auto boxes = mxBgzBoxTable.getRecords(EBgzBoxType::Big, 9);
  // Stops the test here on a wrong size, because front and back of an empty list are undefined.
  ASSERT_EQ(boxes.size(), 10u);
  // The boxes for level 9 run from the higher inLvl down to the lower.
  EXPECT_EQ(boxes.front()->inLvl, 2);
  EXPECT_EQ(boxes.back()->inLvl, 1);
}

TEST_F(Modes, CopiesOfABloodyHeroBecomeStars) {
  // A BloodyStar is the star and the copies left over. The step to star n takes n copies: {2, 1}
  // with 6 more has 7, pays 3 for star 3 and 4 for star 4, and ends at {4, 0}. One copy more stays
  // over as {4, 1}.
  const struct {
    BloodyStar hero;
    int copies;
    BloodyStar then;
  } cases[] = {{{1, 0}, 1, {1, 1}}, {{1, 0}, 2, {2, 0}}, {{1, 0}, 5, {3, 0}},
               {{2, 1}, 6, {4, 0}}, {{2, 1}, 7, {4, 1}}, {{7, 0}, 10, {8, 2}}};
  for (const auto& [hero, copies, then] : cases)
    EXPECT_EQ(mxBloodyHeroStarTable.calFragToStar(hero, copies), then) << hero.star << "+" << copies;
  // The way back counts all copies up to the star: 1 + 2 + 3 = 6.
  EXPECT_EQ(mxBloodyHeroStarTable.calStarToFrag(3), 6);
  EXPECT_EQ(mxBloodySettleTable.getSettleLose(2), 1);
  EXPECT_EQ(mxBloodySettleTable.getSettleLose(56), 5);
}

TEST_F(Modes, GradeTargetsChangeWithTheMonth) {
  // The same grade has another award in month 7 than in month 8, and a month that does not exist
  // gives an empty list.
  EXPECT_EQ(mxGradeTargetAwardTable.getAwardList(3, 7).front().id, 4017406);
  EXPECT_EQ(mxGradeTargetAwardTable.getAwardList(3, 8).front().id, 4017405);
  EXPECT_TRUE(mxGradeTargetAwardTable.getAwardList(3, 13).empty());
  EXPECT_EQ(mxGradeTargetAwardTable.getBigGradeId(15), 16);
  EXPECT_EQ(mxGradeTargetAwardTable.getBigGradeId(31), 31);
}

TEST_F(Modes, AMergedTileHasTheLevelOfItsExperience) {
  // The level is the highest whose experience is reached: 1779 is still 10, and 1780 is 11.
  // Anything past the table stays at 30.
  const struct { int exp, level; } cases[] = {{10, 1}, {49, 3}, {890, 10}, {1779, 10}, {1780, 11}, {99999, 30}};
  for (const auto& [exp, level] : cases) EXPECT_EQ(mxFusionTable.getLevelRecordByExp(exp)->lv, level) << exp;
  // Below the first level there is no record, so callers must be ready for null.
  EXPECT_EQ(mxFusionTable.getLevelRecordByExp(9), nullptr);
}
