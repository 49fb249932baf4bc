// Tasks of all kinds: what each asks, where it is done, and the lists of days, titles, months, manuals and newcomers.
#pragma once
#include "gamebase/color.h"
#include "gamebase/table.h"

// What a task counts. The numbers are those of the kinds' texts.
ENUM(ETaskType, LoginDays = 101, BarDraw = 102, BarDrawNormal = 103, ShopBuy = 104, FriendFight = 105, VipExp = 106,
     Recharge = 107, ExchangeGold = 108, ExchangeTili = 109, CostTili = 110, CostGold = 111, CostDiamond = 112,
     IdleFight = 202, ForceFight = 203, PataFight = 204, MirageFight = 206, MirageLayer = 207, TrialFight = 208,
     TrialTypeFightCount = 209, ArenaFight = 210, ArenaMoney = 211, LegionDonate = 221, LegionExp = 222,
     LegionRolling = 223, LegionRollingFirst = 224, LegionDinner = 225, LegionDinnerVip = 226, LegionBoss = 227,
     WorldBoss = 228, WorldBossHurt = 229, FriendGift = 230, FriendMoney = 231, ForceEliteFight = 232, ForcePass = 301,
     PataLevel = 302, PeerageId = 303, RoleLevel = 304, FightValue = 305, VipLevel = 306, IdlePass = 307,
     HeroCount = 311, HeroLevelCount = 312, HeroQualityLevelCount = 313, HeroStarCount = 314, HeroSkillCount = 315,
     HeroXiulianCount = 316, HeroFateCount = 317, EquipLevelCount = 321, EquipStarCount = 322, HeroSuitEquipCount = 323,
     FateEquipQualityCount = 324, GemCount = 325, MowenCount = 326, FormationCount = 331, ArenaRank = 341,
     GradeHistoryBest = 342, ForceElitePass = 343, TrialLevel = 344, TrialBossPass = 345, NewHero = 351,
     JoinLegion = 352, HeroStar = 353, OpenBox = 451);

struct TaskTypeRow {
  int type{};
  Text name, desc;
  std::string link;      // for execLink; empty: done nowhere in particular
  std::string funcType;  // a member of EFuncType that must be open, or empty
  FIELDS(type, name, desc, link, funcType)
};
struct TaskTypes : Table<TaskTypeRow> {
  using Table::Table;
  // Empty for an unknown kind, as are the link and the description.
  std::string getTaskName(int type) const;
  std::string getTaskLink(int type) const;
  // Some kinds put the names of things for the numbers. Short: 23M instead of 23000000.
  std::string getTaskDesc(int type, int n, int m, bool shortNumbers = false) const;
};
extern TaskTypes mxTaskTypeTable;

// ---- Tasks of the day ----
struct DailyTaskRow {
  int type{}, index{};  // index: their order
  std::vector<Award> awardList;
  int targetN{}, targetM{};
  int active1{}, active2{};  // activity that it gives up to player level 20, and above
  int activeAt(int playerLevel) const { return playerLevel <= 20 ? active1 : active2; }
  FIELDS(type, index, awardList, targetN, targetM, active1, active2)
};
struct DailyTasks : Table<DailyTaskRow> {
  using Table::Table;
  int getRecordIndex(int type) const;  // 1 for an unknown kind
};
extern DailyTasks mxDailyTaskTable;

// Chests for activity.
struct DailyTaskTargetRow {
  int active{};
  std::vector<Award> awardList;
  FIELDS(active, awardList)
};
struct DailyTaskTargets : Table<DailyTaskTargetRow> {
  using Table::Table;
  int getMaxActive() const { return records.empty() ? 0 : records.back().active; }
  std::span<const Award> getAwardList(int active) const;
};
extern DailyTaskTargets mxDailyTaskTargetTable;

// ---- Tasks of the season ----
struct MonthTaskRow {
  int type{}, id{};
  int targetN{}, targetM{};
  int active{};
  FIELDS(type, id, targetN, targetM, active)
};
extern Table<MonthTaskRow> mxMonthTaskTable;

struct MonthTaskTargetRow {
  int active{};
  std::vector<Award> awardList1, awardList2;  // in odd and in even months
  FIELDS(active, awardList1, awardList2)
};
struct MonthTaskTargets : Table<MonthTaskTargetRow> {
  using Table::Table;
  std::span<const Award> getAwardList(int active, int month) const;
};
extern MonthTaskTargets mxMonthTaskTargetTable;

// ---- Secret manuals ----
struct MijiTaskRow {
  int type{}, id{};
  std::string preShow;
  int icon{};  // the ground of its row; 0 for the usual one
  std::vector<Award> awardList;
  int targetN{}, targetM{};
  FIELDS(type, id, preShow, icon, awardList, targetN, targetM)
};
struct MijiTasks : Table<MijiTaskRow> {
  using Table::Table;
  bool isReleased(int type, int id) const;
};
extern MijiTasks mxMijiTaskTable;

// ---- Titles ----
struct PeerageRow {
  int id{};
  Text name;
  int colorQuality{1};
  std::string icon;
  int taskIcon{1};  // the ground of its tasks
  std::vector<Award> upgradeAwardList;

  FIELDS(id, name, colorQuality, icon, taskIcon, upgradeAwardList)
};
struct Peerages : Table<PeerageRow> {
  using Table::Table;
  std::string getPeerageName(int id) const;  // empty for no title, as is the icon
  std::string getPeerageIcon(int id) const;
  Color getPeerageColor(int id) const;
  std::string getTaskCellPath(int id) const;
};
extern Peerages mxPeerageTable;

struct PeerageTaskRow {
  int id{}, peerageId{};
  int type{}, targetN{}, targetM{};
  std::vector<Award> awardList;
  FIELDS(id, peerageId, type, targetN, targetM, awardList)
};
extern Table<PeerageTaskRow> mxPeerageUpgradeTaskTable;

// ---- Newcomers: a week, and the week after it ----
struct NoviceTaskRow {
  int id{};
  int day{};       // of its week
  int showtype{};  // the group of the day
  int type{}, targetN{}, targetM{};
  int score{};
  std::vector<Award> awardList;
  FIELDS(id, day, showtype, type, targetN, targetM, score, awardList)
};
extern Table<NoviceTaskRow> mxNoviceTask7Table, mxNoviceTask14Table;

struct NoviceTargetRow {
  int score{};
  std::vector<Award> awardList;
  FIELDS(score, awardList)
};
extern Table<NoviceTargetRow> mxNoviceTask7TargetTable, mxNoviceTask14TargetTable;

struct NoviceDiscountRow {
  int id{};  // the day
  std::vector<Award> awardList;
  int showDiamond{}, saleDiamond{};  // the price crossed out, and the one to pay
  FIELDS(id, awardList, showDiamond, saleDiamond)
};
extern Table<NoviceDiscountRow> mxNoviceDiscount7Table;
