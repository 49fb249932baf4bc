/*
 * Sends the requests of the season and its monthly tasks, and lists the steps that take in each
 * answer. Answers are stored in `g_GameData`, whole or just the part that changed, and the windows
 * learn of it by events. A draw's awards are the exception: they wait in `kSeasonHandler`.
 */
#include "gamelogic/season/msg_season.h"

#include "gamebase/audio_system.h"
#include "gamebase/text.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/season/screens.h"

// The tab is kept with the request and read back by `answer.asked("tab")` when the window opens.
void GS_Season_Data_Req(bool open, int tab) { send("GS_Season_Data_Req", {}, {{"open", open}, {"tab", tab}}); }
void GS_Season_MonthAward_Req() { send("GS_Season_MonthAward_Req"); }
void GS_Season_HeroDraw_Req(int drawType, int count, bool again) {
  // Written on each draw, so a first draw also clears what a repeated one has left.
  g_Self->kBarHandler->isAgain = again;
  send("GS_Season_HeroDraw_Req", {{"DrawType", drawType}, {"Count", count}});
}
void GS_Season_HeroScore_Req(int drawType, int index, int count) {
  send("GS_Season_HeroScore_Req", {{"DrawType", drawType}, {"Index", index}, {"Count", count}});
}
void GS_Season_ShopBuy_Req(int id) { send("GS_Season_ShopBuy_Req", {{"Id", id}}); }

void GS_MonthTask_Data_Req() { send("GS_MonthTask_Data_Req"); }
void GS_MonthTask_Award_Req(int taskType) { send("GS_MonthTask_Award_Req", {{"TaskType", taskType}}); }
void GS_MonthTask_TargetAward_Req(int active) { send("GS_MonthTask_TargetAward_Req", {{"Active", active}}); }

namespace {
// Runs before the answer's changes are applied, so the heroes are marked before those of this very
// draw are added.
void keepSeasonDraw(const Answer& answer) {
  g_Self->kSeasonHandler->AwardList = markKnownHeroes(fromJson<std::vector<Award>>(at(answer.record, "AwardList")));
}

// Must run before `MonthTaskInfo` is stored, as it takes the old points from the new: 40 held and
// 60 in the answer toast 20. After the store the difference would be 0.
void toastActivityGained(const Answer& answer) {
  const long long active = fromJson<MonthTaskInfo>(at(answer.record, "MonthTaskInfo")).TaskTarget.Active;
  g_Effects->toast(text(11336, active - g_GameData->MonthTaskInfo->TaskTarget.Active));
}
}  // namespace

// In each entry the event follows the storing and the changes, so listeners redraw from new data.
// A draw posts an event of its own, not `Event_Update_Season`.
extern const Answers seasonAnswers{
    {"GS_Season_Data_Ack",
     {store("SeasonInfo"), post(Event_Update_Season), ifAskedToOpen({OPEN(showSeasonWnd, answer.asked("tab"))})}},
    // The season's window opens meanwhile.
    {"GS_Season_MonthAward_Ack",
     {changeAwarding({.after = 1}), store("SeasonInfo"), post(Event_Season_MonthAward_Ack)}},
    {"GS_Season_HeroDraw_Ack",
     {keepSeasonDraw, changeQuietly, store("SeasonInfo.SeasonHero"), post(Event_Season_HeroDraw_Ack)}},
    {"GS_Season_HeroScore_Ack", {change, store("SeasonInfo.SeasonHero"), post(Event_Update_Season)}},
    {"GS_Season_ShopBuy_Ack", {change, store("SeasonInfo.SeasonShop"), post(Event_Update_Season)}},

    {"GS_MonthTask_Data_Ack", {store("MonthTaskInfo"), post(Event_Season_TaskAck)}},
    {"GS_MonthTask_Award_Ack",
     {toastActivityGained, sound(AudioDefine::UI_AWARD), store("MonthTaskInfo"), change, post(Event_Season_TaskAck)}},
    {"GS_MonthTask_TargetAward_Ack", {store("MonthTaskInfo"), change, post(Event_Season_TaskAck)}},
};
