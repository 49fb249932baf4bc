// What the arena costs, and what ranks bring there.
#pragma once
#include "gamebase/table.h"

struct ArenaBase {
  int buyDiamond{};  // for a fight more
  int dailyCombatNum{};
  std::vector<Award> winAwardList, failAwardList;
  FIELDS(buyDiamond, dailyCombatNum, winAwardList, failAwardList)
};
extern BaseTable<ArenaBase> kArenaBaseTable;

// For a rank better than ever before.
struct ArenaBestRankAwardRow {
  int rank{};  // the first one of its band
  double diamond{};
  FIELDS(rank, diamond)
};
extern Table<ArenaBestRankAwardRow> mxArenaBestRankAwardTable;

struct ArenaDailyAwardRow {
  int rank{};            // the last one of its band
  int rankMoney{};       // honour
  std::string showRank;  // "11—20"
  FIELDS(rank, rankMoney, showRank)
};
struct ArenaDailyAwards : Table<ArenaDailyAwardRow> {
  using Table::Table;
  // The band that holds the rank; nothing below the last one, and without a rank.
  const ArenaDailyAwardRow* getRecord(int rank) const {
    const auto band = std::ranges::lower_bound(records, rank, {}, &ArenaDailyAwardRow::rank);
    return rank < 1 || band == records.end() ? nullptr : &*band;
  }
};
extern ArenaDailyAwards mxArenaDailyAwardTable;
