/*
 * Holds the tables of the holiday event and sums up what its paid awards give over all levels.
 */
#include "gamecore/events/holiday_task_tables.h"

#include "engine/lists.h"

BaseTable<HolidayTaskBase> kHolidayTaskBaseTable{"config/holidayTask/qn_holidayTaskBaseJson"};
HolidayTaskLevels mxHolidayTaskLevelTable{"config/holidayTask/qn_holidayTaskLevelCsv"};
Table<HolidayTaskRow> mxHolidayTaskTaskTable{"config/holidayTask/qn_holidayTaskTaskCsv", by<&HolidayTaskRow::id>};

// The hero's fragments are not among these; getAllHeroFragCount() counts them apart.
std::vector<Award> HolidayTaskLevels::getAllHighAwardList() const {
  std::vector<Award> all;
  for (const HolidayTaskLevelRow& row : records) append(all, row.awardHigh);
  return mergeAwards(all);
}

int HolidayTaskLevels::getAllHeroFragCount() const {
  int count = 0;
  for (const HolidayTaskLevelRow& row : records) count += row.actAward;
  return count;
}

std::vector<Award> HolidayTaskLevelRow::paidAwards(int heroTid) const {
  std::vector<Award> awards = awardHigh;
  // The table gives only the number of fragments, so the caller names the hero. A level without
  // fragments adds no empty award.
  if (actAward > 0) awards.push_back({EResourceType::HeroFrag, heroTid, double(actAward)});
  return awards;
}
