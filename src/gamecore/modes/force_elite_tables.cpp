/*
 * Defines the tables of the elite stages, each bound to its config, with the stages also entered
 * as sources of their awards while loading.
 */
#include "gamecore/modes/force_elite_tables.h"

#include "engine/lists.h"

BaseTable<ForceEliteBase> kForceEliteBaseTable{"config/forceElite/qn_forceEliteBaseJson"};
Table<ForceEliteRow> mxForceEliteTable{"config/forceElite/qn_forceEliteCsv"};
ForceEliteLevels mxForceEliteLevelTable{"config/forceElite/qn_forceEliteLevelCsv", by<&ForceEliteLevelRow::id>,
                                        levelSource<EItemGetWayType::GetWay_ForceElite, &ForceEliteLevelRow::fid,
                                                    &ForceEliteLevelRow::id, &ForceEliteLevelRow::awardList>};
NpcTeams mxForceEliteNpcTable{"config/forceElite/qn_forceEliteNpcCsv", by<&NpcTeamRow::id>, fallback(1001)};

// Searches by the running number over all chapters, whereas the table's key is the stage id.
const ForceEliteLevelRow* ForceEliteLevels::getRecordByIndex(int index) const {
  return findIn(records, index, &ForceEliteLevelRow::index);
}
