// The world boss, whom everybody fights at the same hours.
#pragma once
#include "gamecore/modes/boss_hurt.h"

struct WorldBossBase {
  int buyCost{}, rebornDiamond{};  // a fight more, and going on after a defeat
  FIELDS(buyCost, rebornDiamond)
};
extern BaseTable<WorldBossBase> kWorldBossBaseTable;

struct WorldBossRow {
  int id{}, bossShow{};
  std::vector<Award> awardShow;
  int openMinDay{}, openMaxDay{};  // days of the server on which it comes
  FIELDS(id, bossShow, awardShow, openMinDay, openMaxDay)
};
struct WorldBosses : Table<WorldBossRow> {
  using Table::Table;
  int getTemplateId(int boss) const {
    const WorldBossRow* row = getRecord(boss);
    return row ? row->bossShow : 1;
  }
};
extern WorldBosses mxWorldBossTable;

extern Table<BossHurtAwardRow> mxWorldBossHurtAwardTable;

struct WorldBossRankAwardRow {
  int bossid{};
  int rank{};  // the last one of its band
  std::vector<Award> awardList;
  FIELDS(bossid, rank, awardList)
};
struct RankBand {
  const WorldBossRankAwardRow* award{};
  std::string rankString;  // "4 - 10"
};
struct WorldBossRankAwards : Table<WorldBossRankAwardRow> {
  using Table::Table;
  std::span<const Award> getRankAward(int boss, int rank) const;
  std::vector<RankBand> getRankRecordList(int boss, int firstRank) const;
};
extern WorldBossRankAwards mxWorldBossRankAwardTable;
