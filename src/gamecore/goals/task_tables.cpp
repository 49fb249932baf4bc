/*
 * Defines the task tables with their config paths and keys, and answers lookups in them. A missing
 * row never stops a caller: he gets empty text, an empty span, false, or the values of number 1.
 * The longest path is that of a task's description, where a text with two places is filled with
 * the numbers n and m, or with names that other tables give for them.
 */
#include "gamecore/goals/task_tables.h"

#include "gamebase/count_text.h"
#include "gamebase/version.h"
#include "gamecore/contests/grade_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/function_unlock.h"

TaskTypes mxTaskTypeTable{"config/task/qn_taskTypeCsv", by<&TaskTypeRow::type>};
DailyTasks mxDailyTaskTable{"config/task/qn_dailyTaskCsv", by<&DailyTaskRow::type>};
DailyTaskTargets mxDailyTaskTargetTable{"config/task/qn_dailyTaskTargetCsv", by<&DailyTaskTargetRow::active>};
Table<MonthTaskRow> mxMonthTaskTable{"config/task/qn_monthTaskCsv", by<&MonthTaskRow::type, &MonthTaskRow::id>};
MonthTaskTargets mxMonthTaskTargetTable{
    "config/task/qn_monthTaskTargetCsv", by<&MonthTaskTargetRow::active>,
    source<EItemGetWayType::GetWay_SeasonTask, &MonthTaskTargetRow::awardList1, &MonthTaskTargetRow::awardList2>};
// Keyed by kind and id together, as isReleased looks it up, while the list of the day is keyed by
// kind alone.
MijiTasks mxMijiTaskTable{"config/task/qn_mijiTaskCsv", by<&MijiTaskRow::type, &MijiTaskRow::id>};
Peerages mxPeerageTable{"config/peerage/qn_peerageCsv",
                        source<EItemGetWayType::GetWay_Peerage, &PeerageRow::upgradeAwardList>};
Table<PeerageTaskRow> mxPeerageUpgradeTaskTable{"config/peerage/qn_peerageUpgradeTaskCsv", by<&PeerageTaskRow::id>};
Table<NoviceTaskRow> mxNoviceTask7Table{"config/task/qn_noviceTask7Csv", by<&NoviceTaskRow::id>};
Table<NoviceTaskRow> mxNoviceTask14Table{"config/task/qn_noviceTask14Csv", by<&NoviceTaskRow::id>};
Table<NoviceTargetRow> mxNoviceTask7TargetTable{"config/task/qn_noviceTask7TargetCsv",
                                                sortedBy<&NoviceTargetRow::score>};
Table<NoviceTargetRow> mxNoviceTask14TargetTable{"config/task/qn_noviceTask14TargetCsv",
                                                 sortedBy<&NoviceTargetRow::score>};
Table<NoviceDiscountRow> mxNoviceDiscount7Table{"config/task/qn_noviceDiscount7Csv"};

std::string TaskTypes::getTaskName(int type) const {
  const TaskTypeRow* row = getRecord(type);
  return row ? row->name.str() : "";
}
std::string TaskTypes::getTaskLink(int type) const {
  const TaskTypeRow* row = getRecord(type);
  return row ? row->link : "";
}

static std::string functionName(int func) {
  const FunctionRow* row = mxFunctionUnlockTable.getRecord(func);
  return row ? row->name.str() : "";
}
static std::string heroName(int heroTid) {
  const HeroRow* hero = mxHeroTable.getRecord(heroTid);
  return hero ? hero->name.str() : "";
}

std::string TaskTypes::getTaskDesc(int type, int n, int m, bool shortNumbers) const {
  const TaskTypeRow* row = getRecord(type);
  if (!row) return "";
  // Both numbers are formatted first, and the switch then replaces the one that a kind shows as a
  // name or in another unit. Kinds that it does not list keep both.
  std::string first = shortNumbers ? formatBossHurt(n) : foramatCurrency(n),
              second = shortNumbers ? formatBossHurt(m) : foramatCurrency(m);
  switch (type) {
    case ETaskType::TrialTypeFightCount:
      // Here m counts from 1: m = 1 gives TrialRoundKill itself, m = 3 the function two numbers
      // after it. This needs the functions of the trials to have consecutive numbers in EFuncType.
      second = functionName(EFuncType::TrialRoundKill + m - 1);
      break;
    case ETaskType::PeerageId:
      first = mxPeerageTable.getPeerageName(n);
      break;
    case ETaskType::HeroQualityLevelCount:
      second = mxHeroQualityTable.getHeroQualityName(m);
      break;
    case ETaskType::HeroSuitEquipCount:
    case ETaskType::FateEquipQualityCount:
      // For both kinds m is a quality, and an unknown one leaves its place in the text empty.
      second = mxQualityTable.getQualityName(m);
      break;
    case ETaskType::GradeHistoryBest:
      first = mxGradeTable.getNameById(n);
      break;
    case ETaskType::ForceElitePass:
      // The text gets five times n, so n = 3 is shown as 15, and shortNumbers has no effect on it.
      first = numText(n * 5);
      break;
    case ETaskType::NewHero:
    case ETaskType::HeroStar:
      // Here n is the id of a hero, not an amount.
      first = heroName(n);
      break;
  }
  return fillText(row->desc.str(), first, second);
}

int DailyTasks::getRecordIndex(int type) const {
  const DailyTaskRow* row = getRecord(type);
  return row ? row->index : 1;
}

std::span<const Award> DailyTaskTargets::getAwardList(int active) const {
  const DailyTaskTargetRow* row = getRecord(active);
  // The span points into the row and copies nothing, so it must not outlive the table's rows.
  return row ? std::span(row->awardList) : std::span<const Award>();
}

std::span<const Award> MonthTaskTargets::getAwardList(int active, int month) const {
  const MonthTaskTargetRow* row = getRecord(active);
  if (!row) return {};
  // Only whether the month is odd matters: 7 gives awardList1, 8 gives awardList2.
  return month % 2 != 0 ? row->awardList1 : row->awardList2;
}

bool MijiTasks::isReleased(int type, int id) const {
  const MijiTaskRow* row = getRecord(type, id);
  // A task without a row counts as unreleased, so hasMijiNotify passes over it even when it can be
  // claimed.
  return row && g_VersionMgr.isReleased(row->preShow);
}

std::string Peerages::getPeerageName(int id) const {
  const PeerageRow* row = getRecord(id);
  return row ? row->name.str() : "";
}
std::string Peerages::getPeerageIcon(int id) const {
  const PeerageRow* row = getRecord(id);
  return row ? row->icon : "";
}
Color Peerages::getPeerageColor(int id) const {
  const PeerageRow* row = getRecord(id);
  // The leading :: picks the free function. Without it the name would mean this method, which
  // would take the quality for a title's id and call itself. An unknown title gets the colour of
  // quality 1.
  return ::getPeerageColor(row ? row->colorQuality : 1);
}
std::string Peerages::getTaskCellPath(int id) const {
  const PeerageRow* row = getRecord(id);
  const int ground = row ? row->taskIcon : 1;
  // The first ground has no number in its file name: 1 gives task_cell.png, 3 gives
  // task_cell3.png.
  return "image/qn_task/task_cell" + (ground > 1 ? numText(ground) : "") + ".png";
}
