/*
 * Defines the campaign's tables and the lookups that need more than a key: the general of a stage,
 * the last chapter within the level limit, and the targets to show or to claim. While the stages
 * load, their awards are entered as places to get those items.
 */
#include "gamecore/modes/force_tables.h"

#include "gamebase/version.h"
#include "gamecore/hero/hero_table.h"

static void addForceSources(std::vector<ForceLevelRow>& rows) {
  // Plain stages, with symbol 0, are passed over, so no item names them as its source.
  for (const ForceLevelRow& row : rows)
    if (row.symbol != 0)
      for (const Award& award : row.awardList)
        mxGetWayItemTable.addItemNewWays(award.id, EItemGetWayType::GetWay_ForceAward, row.fid, row.id, award.type);
}

Forces mxForceTable{"config/force/qn_forceCsv"};
Stages<ForceLevelRow, 10'000> mxForceLevelTable{"config/force/qn_forceLevelCsv", by<&ForceLevelRow::id>,
                                                addForceSources};
NpcTeams mxForceNpcTable{"config/force/qn_forceNpcCsv", by<&NpcTeamRow::id>};
Table<ForceTalkRow> mxForceTalkTable{"config/force/qn_forceTalkCsv", sortedBy<&ForceTalkRow::turn>,
                                     by<&ForceTalkRow::talkId>};
ForceTargets mxForceTargetTable{"config/force/qn_forceTargetCsv"};

const HeroRow* generalOf(const ForceLevelRow& stage) {
  // The last team in the list is the last wave. A leader whose introId is 0 counts as no general.
  if (stage.symbol == 0 || stage.npcList.empty()) return nullptr;
  const HeroRow* const leader = mxHeroTable.getRecord(mxForceNpcTable.getBossTemplateId(stage.npcList.back()));
  return leader && leader->introId != 0 ? leader : nullptr;
}

int Forces::getAllStars(int chapter) const {
  const ForceRow* row = getRecord(chapter);
  return row ? row->awardStar : 0;
}

int Forces::getVersionMax() const {
  const int level = g_VersionMgr.getMaxRoleLevel();
  // Starting from 1, the answer is chapter 1 even when no row fits the level.
  int last = 1;
  for (const ForceRow& row : records)
    if (row.roleLvl <= level) last = std::max(last, row.id);
  return last;
}

std::span<const ForceTargetRow> ForceTargets::getListByTarget(int claimed) const {
  if (records.empty()) return {};
  const auto next = std::ranges::upper_bound(records, claimed, {}, &ForceTargetRow::target);
  // Pages start at every third row. With seven rows and the fourth target claimed, the next index
  // is 4, and 4 / 3 * 3 = 3 shows rows four to six. With all claimed, the index is held at 6, and
  // the last page has one row.
  const size_t page = std::min(static_cast<size_t>(next - records.begin()), records.size() - 1) / 3 * 3;
  return std::span(records).subspan(page, std::min(records.size() - page, size_t{3}));
}

const ForceTargetRow* ForceTargets::getRecordBetween(int claimed, int reached) const {
  // The binary search needs rows rising by target; if the first one above `claimed` is out of
  // reach, so are all after it.
  const auto next = std::ranges::upper_bound(records, claimed, {}, &ForceTargetRow::target);
  return next == records.end() || next->target > reached ? nullptr : &*next;
}
