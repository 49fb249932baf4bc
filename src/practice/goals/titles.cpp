// The goals that never end: titles, each won by a few tasks, and the secret manuals.
#include "practice/goals/tasks.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
struct TitleReq {
  int TaskType{};
  FIELDS(TaskType)
};

// ---- Titles ----
void grantTitle(Player& player, int id) {
  // The record is built anew and replaces the old one whole, so the tasks of the title before are
  // gone afterwards.
  PeerageInfo peerage{{id}, {}};
  for (const PeerageTaskRow& row : mxPeerageUpgradeTaskTable.records)
    if (row.peerageId == id) peerage.UpgradeTask.push_back({.TaskId = row.id, .TaskType = row.type});
  player.data.PeerageInfo.set(std::move(peerage));
  // The title's id is kept in two places, here and in PeerageInfo, and both must change together.
  player.data.RoleBaseInfo.edit().PeerageId = id;
}
void grantFirstTitle(Player& player) { grantTitle(player, 1); }

// The city shows how far he is with one of them.
void judgeTitleTasks(World& world, Player& player) {
  bool hasNews = false;
  for (TaskEntry& task : player.data.PeerageInfo.edit().UpgradeTask) {
    const PeerageTaskRow* const row = mxPeerageUpgradeTaskTable.getRecord(task.TaskId);
    if (!row) continue;
    // A step from 2 to 3 of 5 is news for the city too, though judgeTask returns false for it.
    const double before = task.Reach;
    // judgeTask stands first because it writes the Reach that is compared after it. It uses the
    // tally of all time, so deeds done before the title was won count as well.
    hasNews |= judgeTask(task, {row->targetN, row->targetM}, player, deedsOf(player).ever) || task.Reach != before;
  }
  if (hasNews) world.sync(player.id(), "GS_Peerage_Data_Req");
}

void claimTitleTask(Player& player, const TitleReq& request) {
  needOpen(player, EFuncType::Peerage);
  const TaskEntry& task = claimTask(player.data.PeerageInfo.edit().UpgradeTask, &TaskEntry::TaskType, request.TaskType);
  player.award(needRow(mxPeerageUpgradeTaskTable.getRecord(task.TaskId)).awardList);
}

void promoteTitle(Player& player) {
  needOpen(player, EFuncType::Peerage);
  // Titles follow each other by id: from 3 the next is 4, and a missing row means that there is
  // none higher.
  const PeerageRow* const next = mxPeerageTable.getRecord(player.data.PeerageInfo->BaseInfo.PeerageId + 1);
  refuseIf(!next, ERefusal::AtTheTop);
  // Finished is not enough, each task must be claimed. This has to come before grantTitle, which
  // replaces the list and with it any award still waiting.
  refuseIf(!std::ranges::all_of(player.data.PeerageInfo->UpgradeTask, isClaimed), ERefusal::NotReached);
  grantTitle(player, next->id);
  player.award(next->upgradeAwardList);
}

// ---- Secret manuals ----
void judgeManuals(World& world, Player& player) {
  // While the manuals are closed to him the list is not even filled, as judgeLadders is what adds
  // the entries.
  if (isOpenFor(player, EFuncType::Miji) &&
      judgeLadders(player.data.MijiTaskInfo.edit().TaskList, mxMijiTaskTable, player, deedsOf(player).ever))
    world.sync(player.id(), "GS_MijiTask_Data_Req");
}

void claimManual(Player& player, const TitleReq& request) {
  needOpen(player, EFuncType::Miji);
  // The claimed entry stays in the list until judgeLadders puts the next row of its type in its
  // place.
  const TaskEntry& task = claimTask(player.data.MijiTaskInfo.edit().TaskList, &TaskEntry::TaskType, request.TaskType);
  player.award(needRow(mxMijiTaskTable.getRecord(task.TaskType, task.TaskId)).awardList);
}
}  // namespace

extern const Feature peerageFeature{.rules = {{"GS_Peerage_Data_Req", {}, {"PeerageInfo"}},
                                              {"GS_Peerage_UpgradeTask_Req", rule(claimTitleTask), {"PeerageInfo"}},
                                              {"GS_Peerage_Upgrade_Req", rule(promoteTitle), {"PeerageInfo"}}},
                                    .begin = grantFirstTitle,
                                    .review = judgeTitleTasks};

extern const Feature mijiFeature{.rules = {{"GS_MijiTask_Data_Req", {}, {"MijiTaskInfo"}},
                                           {"GS_MijiTask_Award_Req", rule(claimManual), {"MijiTaskInfo"}}},
                                 .review = judgeManuals};
