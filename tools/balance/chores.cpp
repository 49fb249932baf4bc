// What he claims, buys and draws.
#include "engine/lists.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/goals/novice_task_handler.h"
#include "gamecore/goals/overlord_handler.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/social/rank_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "sensible_player.h"

namespace {
// A refusal puts the player's records back anew: whatever is walked while he asks is a copy.
void claimTasks(SensiblePlayer& he, const std::string& request, std::vector<TaskEntry> tasks) {
  for (const TaskEntry& task : tasks)
    if (isClaimable(task)) he.ask(request, {{"TaskType", task.TaskType}, {"TaskId", task.TaskId}});
}

// Walks the table and not the player's records, and takes what he has earned by value, so answers
// can change his data meanwhile.
void claimChests(SensiblePlayer& he, const std::string& request, const auto& chests, TaskTarget earned) {
  for (const auto& chest : chests.records)
    if (isChestWaiting(earned, chest.active)) he.ask(request, {{"Active", chest.active}});
}

void claimNoviceWeek(SensiblePlayer& he, const std::string& name, const NoviceWeek& week) {
  // A copy for the whole function. The score in it is the one from before the tasks are claimed,
  // so a chest that only these claims would reach waits for the next call.
  NoviceTaskInfo info = *(he.data().*week.part);
  // Drops the tasks of days that haven't come. If daysBefore is 7 and today is day 9, days 1 and 2
  // of that week stay.
  std::erase_if(info.TaskList, [&](const TaskEntry& task) {
    return week.tasks.getRecord(task.TaskId)->day > info.BaseInfo.Day - week.daysBefore;
  });
  claimTasks(he, name + "_Award", info.TaskList);
  for (const NoviceTargetRow& chest : week.targets.records)
    if (info.TaskTarget.Score >= chest.score && !isTaskTargetGetted(info.TaskTarget.ScoreRecord, chest.score))
      he.ask(name + "_TargetAward", {{"Score", chest.score}});
}

void claimProgress(SensiblePlayer& he) {
  // An award is asked for once: the function must have one, be open to him and not be in the list
  // of those already taken.
  for (const FunctionRow& row : mxFunctionUnlockTable.records)
    if (!row.awardList.empty() && he.isOpen(EFuncType(row.id)) && !contains(he.data().FuncAwardInfo.FuncList, row.id))
      he.ask("Func_UnlockAward", {{"FuncType", row.id}});
  const ForceInfo campaign = *he.data().ForceInfo;
  // The second request follows only when the first was granted.
  for (const ForceChapterState& chapter : campaign.ForceList)
    if (chapter.StarAward == ECommonState::YES && he.ask("Force_StarAward", {{"ForceId", chapter.ForceId}}))
      he.ask("Force_TargetAward");
}

// Its place among the things that a box lets him choose from: what he misses, or else the first.
int choiceFrom(const SensiblePlayer& he, const BoxRow& box) {
  const std::vector<int> missing = missingGoods(he);
  const auto choices = mxRandBoxTable.getRecord(box.box);
  // The answer counts from 1: the third choice gives 3. With nothing missing among them it is 1 as
  // well, the first.
  const auto* const wanted = findIf(choices, [&](const RandBoxRow& choice) { return contains(missing, choice.id); });
  return wanted ? int(wanted - choices.data()) + 1 : 1;
}

void openBoxes(SensiblePlayer& he) {
  for (const ResourceStack& stack : std::vector(he.data().BoxList)) {
    const BoxRow& box = *mxBoxTable.getRecord(stack.Id);
    // A composed box uses up boxCost pieces: 250 pieces at a cost of 60 make 4 boxes, and 10
    // pieces stay. At most 100 are opened in one request.
    const int count = std::min(int(stack.Count) / (box.type == EBoxType::ComposeBox ? box.boxCost : 1), 100);
    if (box.type == EBoxType::SelectBox)
      he.ask("Bag_SelectBoxOpen",
             {{"TemplateId", box.id}, {"OpenList", toJson(std::vector{std::vector{choiceFrom(he, box), count}})}});
    else if (count > 0)
      he.ask("Bag_RandBoxOpen", {{"TemplateId", box.id}, {"Count", count}});
  }
}

void claimRankings(SensiblePlayer& he) {
  for (const int kind : kRankBoards) {
    // Awards are numbered from 1 in the order they are taken, so the length of the list tells the
    // next: after two he asks for 3, then 4, until he is refused. A board without an entry starts
    // at 1.
    int taken = 0;
    for (const RankAwardState& board : he.data().RankAwardInfo->RankAward)
      if (board.RankType == kind) taken = int(board.GainList.size());
    while (he.ask("Rank_Award", {{"RankType", kind}, {"AwardId", ++taken}})) {}
  }
}

void greetFriends(SensiblePlayer& he) {
  // The ids come from the answer to this request, so they are read before another one is sent.
  if (he.ask("Friends_Recommend")) {
    json::array ids;
    for (const Json& other : fromJson<std::vector<Json>>(he.answer("RecommendList")))
      ids.push_back(at(at(other, "RoleBaseInfo"), "RoleId"));
    he.ask("Friends_ApplyBatch", {{"IdList", ids}});
  }
  he.ask("Friends_ActionAll");
}

void visitGuild(SensiblePlayer& he) {
  he.ask("Legion_JoinQuick");
  he.ask("LegionAux_Donate", {{"Type", int(EMoneyType::Gold)}});
  he.ask("LegionAux_Dinner", {{"Index", 2}});
  // The end is only asked for when a roll has been granted.
  if (he.ask("LegionAux_Rolling")) he.ask("LegionAux_RollingEnd");
}
}  // namespace

// Asks for most things without checking first and ignores a refusal. What needs a function to be
// unlocked is asked for only when it is open.
void doDailyRound(SensiblePlayer& he) {
  for (const char* request : {"Mail_GetAllAward", "Activity_NoviceLogin", "Vip_DailyAward", "VipShop_DailyFreeAward",
                              "Season_MonthAward", "Idle_GetGain"})
    he.ask(request);
  he.ask("Zhanling_PassAward", {{"Pass", he.self().level()}});
  if (he.data().IdleInfo->FastGain == 0) he.ask("Idle_FastGain");
  // The list is looked at once, before both exchanges; looked at between them, it could keep him
  // from the second.
  if (he.data().ExchangeList.empty()) {
    he.ask("Exchange_Money", {{"MoneyType", int(EMoneyType::Gold)}});
    he.ask("Exchange_Money", {{"MoneyType", int(EMoneyType::Tili)}});
  }
  if (he.isOpen(EFuncType::Overlord)) {
    const auto theme = findIn(mxOverlordThemeTable.records, 1, &OverlordThemeRow::preview);
    he.ask("Overlord_ThemeSet", {{"HeroTid", theme->hero}});
    he.ask("Overlord_LevelAward", {{"Level", he.data().OverlordInfo->LevelInfo->Level}});
  }
  if (he.isOpen(EFuncType::Rank)) claimRankings(he);
  if (he.isOpen(EFuncType::Friends)) greetFriends(he);
  if (he.isOpen(EFuncType::Legion)) visitGuild(he);
  visitEvents(he);
}

// The order matters: tasks come before their chests, because the score is read again after the
// tasks have been claimed. Boxes come last, so that those from the awards are opened too.
void claimAll(SensiblePlayer& he) {
  claimProgress(he);
  claimTasks(he, "DailyTask_Award", he.data().DailyTaskInfo->TaskList);
  claimChests(he, "DailyTask_TargetAward", mxDailyTaskTargetTable, he.data().DailyTaskInfo->TaskTarget);
  claimTasks(he, "MonthTask_Award", he.data().MonthTaskInfo->TaskList);
  claimChests(he, "MonthTask_TargetAward", mxMonthTaskTargetTable, he.data().MonthTaskInfo->TaskTarget);
  claimTasks(he, "MijiTask_Award", he.data().MijiTaskInfo->TaskList);
  // An upgrade can bring new tasks, so he claims again after each one. It ends when a task is
  // still unclaimed or the upgrade is refused.
  do claimTasks(he, "Peerage_UpgradeTask", he.data().PeerageInfo->UpgradeTask);
  while (std::ranges::all_of(he.data().PeerageInfo->UpgradeTask, isClaimed) && he.ask("Peerage_Upgrade"));
  claimNoviceWeek(he, "NoviceTask7", kNoviceWeek1);
  claimNoviceWeek(he, "NoviceTask14", kNoviceWeek2);
  openBoxes(he);
}

void shopAndDraw(SensiblePlayer& he) {
  if (he.data().ForceInfo->LevelId < 10003) return;  // the tutorial shows him the tavern then
  goShopping(he);
  for (const int type : {EBarType::Normal, EBarType::Friend, EBarType::Country}) {
    // Looks the pool up anew at each use, since a draw or a refusal can replace the records behind
    // it.
    const auto pool = [&]() -> const auto& { return he.data().BarInfo->pool(type); };
    if (!pool()) continue;
    // Tens first, then single draws with what is left: enough for 23 gives two tens and three
    // singles. The free daily draw counts only for a single one.
    for (const int count : {10, 1})
      while ((he.self().canPay({barDrawCost(type, count)}) || (count == 1 && pool()->DailyFree == ECommonState::YES)) &&
             he.ask("Bar_Draw", {{"BarType", type}, {"Count", count}})) {}
    if (pool()->TargetAward.isReached()) he.ask("Bar_TargetAward", {{"BarType", type}});
  }
  // Walks a copy, as the draws change the season's records. He draws until he is refused and only
  // then tries each offer for the score once.
  for (const SeasonDraw& season : std::vector(he.data().SeasonInfo->SeasonHero)) {
    while (he.ask("Season_HeroDraw", {{"DrawType", season.DrawType}, {"Count", 1}})) {}
    for (const SeasonScore& offer : season.ScoreList)
      he.ask("Season_HeroScore", {{"DrawType", season.DrawType}, {"Index", offer.Index}, {"Count", 1}});
  }
  // Shopping and drawing may have brought new boxes.
  openBoxes(he);
}
