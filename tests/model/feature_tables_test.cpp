// Look-ups with a rule of their own: tasks, tower, bosses, passes, seasons, the world map.
#include <set>

#include "gamecore/domain/world_tables.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/modes/pata_tables.h"
#include "gamecore/modes/trial_boss_tables.h"
#include "gamecore/modes/world_boss_tables.h"
#include "gamecore/social/rank_tables.h"
#include "in_language.h"
#include "player.h"

using testing::ElementsAre;

class Features : public PlayerTest {};

TEST_F(Features, TasksNameWhatTheyAsk) {
  // A named object, so that it lives until the end of the test; the expected texts below are
  // English.
  const InLanguage english{ELanguageType::en};
  const struct {
    ETaskType type;
    int n, m;
    const char* text;
  } cases[] = {
      {ETaskType::ForceElitePass, 3, 0, "Clear elite stage 15"},
      {ETaskType::PeerageId, 11, 0, "Rise to the title Baron I"},
      {ETaskType::HeroSuitEquipCount, 4, EQuality::Purple, "Wear 4 suit pieces of Purple quality"},
      {ETaskType::HeroStar, 1001, 5, "Raise Cao Cao to 5 stars"},
      {ETaskType::ForcePass, 3, 6, "Clear stage 3-6 of the campaign"},
  };
  for (const auto& [type, n, m, text] : cases) EXPECT_EQ(mxTaskTypeTable.getTaskDesc(type, n, m), text);
  // The last argument asks for the short form of big numbers: 23,000,000 becomes 23M.
  EXPECT_EQ(mxTaskTypeTable.getTaskDesc(ETaskType::FightValue, 23'000'000, 0, true), "Reach 23M power");
  // An unknown type gives an empty text and no error; the check of the task tables in the data
  // test relies on this.
  EXPECT_EQ(mxTaskTypeTable.getTaskDesc(1, 2, 3), "");
}

TEST_F(Features, SeasonChestsTakeTurnsByMonth) {
  EXPECT_NE(mxMonthTaskTargetTable.getAwardList(450, 1).front().id,
            mxMonthTaskTargetTable.getAwardList(450, 2).front().id);
  // The target must match exactly: 451 does not fall back to the award for 450.
  EXPECT_TRUE(mxMonthTaskTargetTable.getAwardList(451, 1).empty());
}

TEST_F(Features, ThePlayersLevelOpensTheTowerStepByStep) {
  // Either pointer may be null and then counts as 0. At level 10 nothing is open and the next step
  // comes at 15; at level 99 no step is left.
  const auto open = [](int level) {
    const auto [next, current] = mxPataUnlockTable.getOpenLevel(level);
    return std::pair(next ? next->roleLvl : 0, current ? current->lvl : 0);
  };
  EXPECT_EQ(open(10), std::pair(15, 0));
  EXPECT_EQ(open(20), std::pair(25, 30));
  EXPECT_EQ(open(99), std::pair(0, 150));
  // Past the end the last row answers, so a caller may not take the answer as proof that the id
  // exists.
  EXPECT_EQ(mxPataPassAwardTable.getRecord(999), &mxPataPassAwardTable.records.back());
}

TEST_F(Features, RanksOfTheWorldBossFallIntoBands) {
  WorldBossRankAwards awards{"qn_bands", by<&WorldBossRankAwardRow::bossid, &WorldBossRankAwardRow::rank>};
  // The rows come in the order 10, 1, 3 on purpose: the bands come out right just when reading
  // sorts them by boss and rank.
  awards.read(parsed(R"([{"bossid":1,"rank":10,"awardList":[[1,2,5]]},{"bossid":1,"rank":1},{"bossid":1,"rank":3}])"));
  const auto bands = [&](int first) {
    std::vector<std::string> texts;
    for (const RankBand& band : awards.getRankRecordList(1, first)) texts.push_back(band.rankString);
    return texts;
  };
  // A row's rank is the last of its band, which begins after the row before: 1, then 2 - 3, then 4
  // - 10. A later first rank cuts the band it falls into, so 6 gives 6 - 10.
  EXPECT_THAT(bands(1), ElementsAre("1", "2 - 3", "4 - 10"));
  EXPECT_THAT(bands(6), ElementsAre("6 - 10"));
  EXPECT_THAT(bands(10), ElementsAre("10"));
  EXPECT_EQ(awards.getRankAward(1, 4).size(), 1u);
  EXPECT_TRUE(awards.getRankAward(1, 11).empty());
}

TEST_F(Features, LevelsOfThePassAreGivenTogether) {
  OverlordLevels levels{"qn_levels"};
  levels.read(parsed(R"([{"level":1,"lowAward":[[1,2,10]],"highAward":[[9,7,1]],"heroFrag":5},
      {"level":2,"lowAward":[[3,4,1],[1,2,5]],"highAward":[[9,7,2]]},{"level":3,"lowAward":[[1,2,99]]}])"));
  // Both levels count: the money is 10 + 5 = 15 and the boxes are 1 + 2 = 3. The 99 of level 3
  // stays out. The fragments in heroFrag go to hero 2014 and are locked with the high awards; with
  // true all four are open.
  const auto [open, locked] = levels.getLevelUpAwardList(1, 2, 2014, false);
  EXPECT_THAT(open, ElementsAre(Award{EResourceType::Item, 4, 1}, Award{EResourceType::Money, 2, 15}));
  EXPECT_THAT(locked, ElementsAre(Award{EResourceType::Box, 7, 3}, Award{EResourceType::HeroFrag, 2014, 5}));
  EXPECT_EQ(levels.getLevelUpAwardList(1, 2, 2014, true).open.size(), 4u);

  OverlordRankAwards ranks{"qn_ranks", sortedBy<&OverlordRankAwardRow::rank>};
  ranks.read(parsed(R"([{"rank":11,"awardList":[[1,1,1]]},{"rank":4,"awardList":[[1,1,2],[1,2,2]]}])"));
  // Here a row's rank is the first of its band, unlike the bands of the world boss: rank 10
  // belongs to the row of 4, and rank 3 has no award.
  EXPECT_EQ(ranks.getAwardByRank(10).size(), 2u);
  EXPECT_EQ(ranks.getAwardByRank(11).size(), 1u);
  EXPECT_TRUE(ranks.getAwardByRank(3).empty());
}

TEST_F(Features, TrialBossesTellTheirDays) {
  EXPECT_EQ(mxTrialBossTable.getBossTemplateId(3), 403);
  EXPECT_TRUE(mxTrialBossTable.isTrialBossSkill(mxHeroTable.getRecord(403)->skillId(1)));
  EXPECT_FALSE(mxTrialBossTable.isTrialBossSkill(1));
  EXPECT_EQ(mxTrialBossTable.getOpenDays(1), " " + getStringTable(11792) + " " + getStringTable(11795) + " " +
                                                 getStringTable(11798) + getStringTable(11799));
  EXPECT_EQ(mxTrialBossTable.getOpenDays(4), getStringTable(11799));
}

TEST_F(Features, AwardsForWhatNobodyCanReachAreLeftOut) {
  EXPECT_EQ(mxRankAwardTable.getRecords(ERankType::RoleLevel).back().value, 80);
  EXPECT_EQ(mxRankAwardTable.getRecords(ERankType::Force).back().value, 36);
}

TEST_F(Features, SeasonsNameTheirHeroes) {
  EXPECT_THAT(mxSeasonHeroListTable.getHeroIdList(1), ElementsAre(2014, 1006, 3003, 4009));
  // An unknown season gives -1 for the hero, but still a background that can be shown.
  EXPECT_EQ(mxSeasonHeroListTable.getMainHeroId(99), -1);
  EXPECT_EQ(mxSeasonHeroListTable.getSeasonBgPath(99), "battle/palace");
}

TEST_F(Features, FogLiesOverTheMapInTiles) {
  const struct {
    double x, y;
    int tile;
  } cases[] = {{0, 0, 1}, {140, 10, 1}, {141, 10, 2}, {2660, 1680, 228}, {10, 141, 20}, {-1, 5, 0}, {5, 1681, 0}};
  for (const auto& [x, y, tile] : cases) EXPECT_EQ(WorldFogs::getFogIndex(x, y), tile) << x << ", " << y;
  EXPECT_EQ(mxWorldFogTable.getFid(WorldFogs::getFogIndex(1350, 850))->techLvl, 0);  // the city lies open
  std::set<int> tiles;
  for (const WorldFogRow& region : mxWorldFogTable.records)
    for (const int tile : region.fogList) EXPECT_TRUE(tiles.insert(tile).second) << tile;
}
