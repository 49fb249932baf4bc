/*
 * Defines the table of rank awards, keyed by type and id, and drops rows beyond this version's
 * limits.
 */
#include "gamecore/social/rank_tables.h"

#include "gamebase/version.h"
#include "gamecore/modes/force_tables.h"

Table<RankAwardRow> mxRankAwardTable{
    "config/qn_rankAwardCsv",
    [](std::vector<RankAwardRow>& rows) {  // without what nobody can reach in this version
      const int level = g_VersionMgr.getMaxRoleLevel(), chapter = mxForceTable.getVersionMax();
      std::erase_if(rows, [&](const RankAwardRow& row) {
        // A value equal to the limit stays: with a top level of 100, a row for 100 is kept and one
        // for 101 goes. Other types are not limited.
        return (row.type == ERankType::RoleLevel && row.value > level) ||
               (row.type == ERankType::Force && row.value > chapter);
      });
    },
    by<&RankAwardRow::type, &RankAwardRow::id>};
