/*
 * Defines the world boss tables and finds rank awards by band. A band stores only its last rank;
 * its first one follows from the band before, so both lookups need the rows of a boss in ascending
 * order of rank.
 */
#include "gamecore/modes/world_boss_tables.h"

BaseTable<WorldBossBase> kWorldBossBaseTable{"config/worldBoss/qn_worldBossBaseJson"};
WorldBosses mxWorldBossTable{"config/worldBoss/qn_worldBossCsv"};
Table<BossHurtAwardRow> mxWorldBossHurtAwardTable{"config/worldBoss/qn_worldBossHurtAwardCsv",
                                                  chestSource<EItemGetWayType::GetWay_WorldBoss>};
WorldBossRankAwards mxWorldBossRankAwardTable{
    "config/worldBoss/qn_worldBossRankAwardCsv", by<&WorldBossRankAwardRow::bossid, &WorldBossRankAwardRow::rank>,
    source<EItemGetWayType::GetWay_WorldBoss, &WorldBossRankAwardRow::awardList>};

std::span<const Award> WorldBossRankAwards::getRankAward(int boss, int rank) const {
  // With bands that end at 1, 3 and 10, rank 5 gets the awards of the last one, and rank 11 an
  // empty span.
  for (const WorldBossRankAwardRow& band : getRecords(boss))
    if (band.rank >= rank) return band.awardList;
  return {};
}

std::vector<RankBand> WorldBossRankAwards::getRankRecordList(int boss, int firstRank) const {
  std::vector<RankBand> bands;
  int last = 0;  // of the band before
  for (const WorldBossRankAwardRow& band : getRecords(boss)) {
    if (band.rank >= firstRank) {
      // A band that firstRank cuts into starts there: with ends 1, 3 and 10 and firstRank 3 the
      // texts are "3" and "4 - 10".
      const int first = std::max(last + 1, firstRank);
      bands.push_back({&band, first == band.rank ? numText(first) : numText(first) + " - " + numText(band.rank)});
    }
    last = band.rank;
  }
  return bands;
}
