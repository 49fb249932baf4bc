/*
 * Sends the requests for daily tasks, peerage, manuals, overlord and pass awards, and says what is
 * done with each answer. The windows call the request functions and do not wait for a result. An
 * answer is matched by its name in taskAnswers, whose steps store the new data in the shared game
 * data and then post an event. The windows listen for that event and read the stored data again.
 * Steps that compare old with new must therefore stand before the one that stores.
 */
#include "gamelogic/tasks/msg_task.h"

#include "engine/log.h"
#include "gamebase/audio_system.h"
#include "gamebase/events.h"
#include "gamecore/goals/overlord_handler.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/passes/screens.h"
#include "gamelogic/tasks/screens.h"

void GS_DailyTask_Data_Req() { send("GS_DailyTask_Data_Req"); }
void GS_DailyTask_Award_Req(int taskType) { send("GS_DailyTask_Award_Req", {{"TaskType", taskType}}); }
void GS_DailyTask_TargetAward_Req(int active) { send("GS_DailyTask_TargetAward_Req", {{"Active", active}}); }

void GS_Peerage_Data_Req() { send("GS_Peerage_Data_Req"); }
void GS_Peerage_Upgrade_Req() { send("GS_Peerage_Upgrade_Req"); }
void GS_Peerage_UpgradeTask_Req(int taskType) { send("GS_Peerage_UpgradeTask_Req", {{"TaskType", taskType}}); }

// Here open is passed apart from the fields of the request. It decides whether the answer opens
// the window or only refreshes it.
void GS_MijiTask_Data_Req(bool open) { send("GS_MijiTask_Data_Req", {}, {{"open", open}}); }
void GS_MijiTask_Award_Req(int taskType) { send("GS_MijiTask_Award_Req", {{"TaskType", taskType}}); }

void GS_Overlord_Data_Req() { send("GS_Overlord_Data_Req"); }
void GS_Overlord_ThemeSet_Req(int heroTid) { send("GS_Overlord_ThemeSet_Req", {{"HeroTid", heroTid}}); }
void GS_Overlord_BuyLevel_Req(int index, int count) {
  send("GS_Overlord_BuyLevel_Req", {{"Index", index}, {"Count", count}});
}
void GS_Overlord_LevelAward_Req(int level) { send("GS_Overlord_LevelAward_Req", {{"Level", level}}); }
void GS_Overlord_Exchange_Req(int index) { send("GS_Overlord_Exchange_Req", {{"Index", index}}); }
void GS_Overlord_RankList_Req(bool open) { send("GS_Overlord_RankList_Req", {}, {{"open", open}}); }

void GS_Zhanling_PassAward_Req(int pass) { send("GS_Zhanling_PassAward_Req", {{"Pass", pass}}); }

namespace {
// The first task that has been finished since the list was last seen is told in the marquee.
void announceFinishedTask(const std::vector<TaskEntry>& before, const Json& list) {
  for (const TaskEntry& task : fromJson<std::vector<TaskEntry>>(list)) {
    // News is a task that can be claimed now and whose twin, of the same type and id, could not be
    // before: 4 of 5 then, 5 of 5 now. A task without a twin is no news, so the first list,
    // compared with an empty one, announces nothing.
    const bool isNews = isClaimable(task) && std::ranges::any_of(before, [&](const TaskEntry& twin) {
                          return twin.TaskType == task.TaskType && twin.TaskId == task.TaskId && !isClaimable(twin);
                        });
    if (!isNews) continue;
    // Returning here ends the search, so several tasks finished at once give a single message.
    return g_Broadcast.refreshTurnInfoStr(
        fillText("%s (%s/%s) ", mxTaskTypeTable.getTaskName(task.TaskType), task.Reach, task.Target), true);
  }
}
void announceDailyTask(const Answer& answer) {
  // Compares the stored list with the one in the answer, so it has to run before store replaces
  // the former.
  announceFinishedTask(g_GameData->DailyTaskInfo->TaskList, at(at(answer.record, "DailyTaskInfo"), "TaskList"));
}
void announcePeerageTask(const Answer& answer) {
  announceFinishedTask(g_GameData->PeerageInfo->UpgradeTask, at(at(answer.record, "PeerageInfo"), "UpgradeTask"));
}

Step updateOverlordInfo() { return update("OverlordInfo", Event_Update_Overlord); }

void addThemeHeroSource() {
  // A hero id of 0 means that no theme hero is set, and nothing is added. Otherwise the overlord
  // mode is entered among the ways to get that hero.
  if (const int hero = g_Self->kOverlordHandler->getThemeHeroId())
    mxGetWayItemTable.addPlayerItem(hero, EItemGetWayType::GetWay_Overlord, EResourceType::Hero);
}

void takeOverlordRanks(const Answer& answer) {
  const Json& list = at(answer.record, "RankList");
  // Anything but an array or an object is logged and dropped, and the ranking held so far stays as
  // it was.
  if (!list.is_structured()) return warn("invalid overlordRankList");
  g_Self->kOverlordHandler->updateOverlordRankList(fromJson<std::vector<RankDetail>>(list));
}
}  // namespace

// The order within a row matters. The announcing steps need the old data and come before store,
// and events are posted after it, so that listeners find the new data. addThemeHeroSource follows
// the overlord update because it reads the theme hero from there. The extern is needed since a
// const at namespace scope would otherwise be visible in this unit only.
extern const Answers taskAnswers{
    {"GS_DailyTask_Data_Ack", {announceDailyTask, store("DailyTaskInfo"), post(Event_TaskAck)}},
    {"GS_DailyTask_Award_Ack", {store("DailyTaskInfo"), change, post(Event_TaskAck)}},
    {"GS_DailyTask_TargetAward_Ack", {store("DailyTaskInfo"), change, post(Event_TaskAck)}},

    {"GS_Peerage_Data_Ack", {announcePeerageTask, store("PeerageInfo"), post(Event_Peerage_Data_Ack)}},
    {"GS_Peerage_Upgrade_Ack",
     {change, store("PeerageInfo"), post(Event_Peerage_Data_Ack), OPEN(showPeerageUpShowWnd)}},
    {"GS_Peerage_UpgradeTask_Ack", {change, store("PeerageInfo"), post(Event_Peerage_Data_Ack)}},

    {"GS_MijiTask_Data_Ack", {store("MijiTaskInfo"), openOr(OPEN(showMijiWnd), Event_Update_MijiTask)}},
    {"GS_MijiTask_Award_Ack", {store("MijiTaskInfo"), change, post(Event_Update_MijiTask)}},

    {"GS_Overlord_Data_Ack", {updateOverlordInfo()}},
    {"GS_Overlord_ThemeSet_Ack", {change, updateOverlordInfo(), call(addThemeHeroSource)}},
    {"GS_Overlord_BuyLevel_Ack", {change, updateOverlordInfo(), toast(10678), sound(AudioDefine::UI_AWARD)}},
    {"GS_Overlord_LevelAward_Ack", {change, updateOverlordInfo()}},
    {"GS_Overlord_Exchange_Ack", {change, updateOverlordInfo()}},
    {"GS_Overlord_RankList_Ack", {takeOverlordRanks, ifAskedToOpen({OPEN(showOverlordRankWnd)})}},

    {"GS_Zhanling_Data_Ack", {store("ActivityInfo.Zhanling"), post(Event_Activity_Ack)}},
    {"GS_Zhanling_PassAward_Ack", {store("ActivityInfo.Zhanling"), change, post(Event_Activity_Ack)}},
};
