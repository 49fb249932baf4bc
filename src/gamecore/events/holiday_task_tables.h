// The holiday event: six days of tasks, and levels with a free and a paid award.
#pragma once
#include "gamebase/table.h"

struct HolidayTaskBase {
  int levelExp{};  // for each level
  int buyLevelDiamond{}, buyLevelLimit{};
  int goodsId{};  // what opens the paid awards
  int upgradeScore{};
  FIELDS(levelExp, buyLevelDiamond, buyLevelLimit, goodsId, upgradeScore)
};
extern BaseTable<HolidayTaskBase> kHolidayTaskBaseTable;

struct HolidayTaskLevelRow {
  int level{};
  std::vector<Award> awardLow, awardHigh;
  int actAward{};  // fragments of the event's hero, with the paid award
  std::vector<Award> paidAwards(int heroTid) const;
  FIELDS(level, awardLow, awardHigh, actAward)
};
struct HolidayTaskLevels : Table<HolidayTaskLevelRow> {
  using Table::Table;
  int maxLevel() const { return static_cast<int>(records.size()); }
  std::vector<Award> getAllHighAwardList() const;  // merged
  int getAllHeroFragCount() const;
};
extern HolidayTaskLevels mxHolidayTaskLevelTable;

struct HolidayTaskRow {
  int id{}, day{};
  int type{};  // ETaskType
  int targetN{}, targetM{}, countM{};
  int exp{};
  int show{1};
  FIELDS(id, day, type, targetN, targetM, countM, exp, show)
};
extern Table<HolidayTaskRow> mxHolidayTaskTaskTable;
