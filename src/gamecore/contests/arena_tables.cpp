/*
 * Defines the arena's tables; the daily awards are sorted by rank because `getRecord` finds a band
 * by binary search.
 */
#include "gamecore/contests/arena_tables.h"

BaseTable<ArenaBase> kArenaBaseTable{"config/arena/qn_arenaBaseJson"};
Table<ArenaBestRankAwardRow> mxArenaBestRankAwardTable{"config/arena/qn_arenaBestRankAwardCsv",
                                                       by<&ArenaBestRankAwardRow::rank>};
ArenaDailyAwards mxArenaDailyAwardTable{"config/arena/qn_arenaDailyAwardCsv", sortedBy<&ArenaDailyAwardRow::rank>};
