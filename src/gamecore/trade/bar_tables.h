// The tavern: who may come, how likely, and who can be wished for.
#pragma once
#include "gamebase/enum.h"
#include "gamebase/table.h"

ENUM(EBarTab, Season = 1, Normal, Friend, Country, Time, E_MAX = 5);
ENUM(EBarType, Normal = 1, Friend, Country);

struct BarHopeHeroRow {
  int id{};
  int star{};  // of the player's own copy
  FIELDS(id, star)
};
struct BarHopeHeroes : Table<BarHopeHeroRow> {
  using Table::Table;
  int getHeroLimitStar(int heroTid) const;  // 0 for a hero who can't be wished for
};
extern BarHopeHeroes mxBarHopeHeroTable;

struct BarPoolRow {
  int id{}, type{}, count{1};
  int poolType{};  // a draw first settles the pool within the pool
  int weight{};
  int vipLimit{};
  FIELDS(id, type, count, poolType, weight, vipLimit)
};
struct BarPools : Table<BarPoolRow> {
  using Table::Table;
  // Each hero once, in the order of the handbook; country 0 stands for all.
  std::vector<int> getIdListByRarity(int rarity, int country = 0) const;
};
inline constexpr auto barSource = [](std::vector<BarPoolRow>& rows) {
  for (const BarPoolRow& row : rows)
    mxGetWayItemTable.addComonItem(row.id, EItemGetWayType::GetWay_Bar, static_cast<EResourceType>(row.type));
};
extern BarPools mxBarPoolNormalTable;
extern BarPools mxBarPoolFriendTable;
extern BarPools mxBarPoolCountryTable;

struct BarProbabilityRow {
  int barType{};  // EBarTab
  Text barName;
  std::string probability1, probability2, probability3, probability4;  // "6.67%" for SSR, SR, R and nobody
  FIELDS(barType, barName, probability1, probability2, probability3, probability4)
};
extern Table<BarProbabilityRow> mxBarProbabilityTable;
