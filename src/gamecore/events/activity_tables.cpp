/*
 * Holds the award tables of the permanent activities and looks up their rows by day or level. The
 * lookups by novice day and by pass level are binary searches, so those rows must ascend. The
 * level pass is given a filter and a sort for this, and its diamond totals cover only the rows
 * that the filter leaves. The returned spans point into the tables and own nothing.
 */
#include "gamecore/events/activity_tables.h"

#include "gamebase/version.h"

BaseTable<AccountAwardBase> kAccountAwardTable{"config/activity/qn_accountAwardJson"};
NoviceLogins mxNoviceLoginTable{"config/activity/qn_noviceLoginCsv", by<&NoviceLoginRow::day>};
Signs mxSignTable{"config/activity/qn_signCsv", source<EItemGetWayType::GetWay_Sign, &SignRow::award>};
Table<SignTargetRow> mxSignTargetTable{"config/activity/qn_signTargetCsv", by<&SignTargetRow::day>};
BaseTable<ZhlBase> kZhlBaseTable{"config/activity/qn_zhlBaseJson"};
ZhlLevels mxZhlLevelTable{"config/activity/qn_zhlLevelCsv", leaveOutLevelsToCome, sortedBy<&ZhlLevelRow::pass>};

std::span<const NoviceLoginRow> NoviceLogins::records7() const {
  return {records.begin(), std::ranges::upper_bound(records, 7, {}, &NoviceLoginRow::day)};
}
std::span<const NoviceLoginRow> NoviceLogins::records30() const {
  // Starting where records7() ends, the two pages share no row and lose none.
  return std::span(records).subspan(records7().size());
}

int NoviceLogins::getNextDay(int day) const {
  // With awards on days 1, 2, 7 and 30, day 2 gives 7 and day 30 gives 30.
  const auto next = std::ranges::upper_bound(records, day, {}, &NoviceLoginRow::day);
  return next == records.end() ? 30 : next->day;
}

std::span<const SignRow> Signs::getListByDays(int days) const {
  // A negative count is raised to 0 before the cast, as it would otherwise wrap to a huge number
  // and return the whole table.
  return std::span(records).first(std::min(records.size(), static_cast<size_t>(std::max(days, 0))));
}

void leaveOutLevelsToCome(std::vector<ZhlLevelRow>& rows) {
  std::erase_if(rows, [](const ZhlLevelRow& row) { return row.pass > g_VersionMgr.getMaxRoleLevel(); });
}

ZhlLevels::Range ZhlLevels::getMinAndMax() const {
  // The default range runs from 999 to 1, so no level lies within that of an empty table.
  return records.empty() ? Range{} : Range{records.front().pass, records.back().pass};
}

int ZhlLevels::getCurIndex(int level) const {
  // The result is a position counted from 1: with steps at 5, 10 and 15, level 12 gives 2, and
  // level 3 gives 0, which is raised to 1.
  return std::max(1,
                  static_cast<int>(std::ranges::upper_bound(records, level, {}, &ZhlLevelRow::pass) - records.begin()));
}

// `track` picks the free or the paid column, and `upTo` is inclusive. Awards other than diamonds
// are passed over.
static int diamondsOf(const ZhlLevels& levels, std::vector<Award> ZhlLevelRow::*track, int upTo = MAX_ROLE_LEVEL) {
  double sum = 0;
  for (const ZhlLevelRow& row : levels.records)
    for (const Award& award : row.*track)
      if (row.pass <= upTo && award.type == EResourceType::Money && award.id == EMoneyType::Diamond) sum += award.count;
  return static_cast<int>(sum);
}
int ZhlLevels::getAllLowAwardCount() const { return diamondsOf(*this, &ZhlLevelRow::lowAward); }
int ZhlLevels::getAllHighAwardCount() const { return diamondsOf(*this, &ZhlLevelRow::highAward); }
int ZhlLevels::getDiamondsUpTo(int lowLevel, int highLevel) const {
  return diamondsOf(*this, &ZhlLevelRow::lowAward, lowLevel) + diamondsOf(*this, &ZhlLevelRow::highAward, highLevel);
}
