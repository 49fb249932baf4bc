/*
 * Sends the requests of the daily activities and lists the steps for their answers. A request
 * changes nothing here; what it brings about arrives with the answer, whose name leads to its
 * steps in activityAnswers. These store the new state and then post an event on which windows
 * redraw. Storing has to come first, or a window would draw the old state.
 */
#include "gamelogic/activities/msg_activity.h"

#include "gamecore/events/activity_handler.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/activities/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

void GS_Activity_Sign_Req() { send("GS_Activity_Sign_Req"); }
void GS_Activity_SignRepair_Req() { send("GS_Activity_SignRepair_Req"); }
void GS_Activity_SignTargetAward_Req(int day) { send("GS_Activity_SignTargetAward_Req", {{"Day", day}}); }
void GS_Activity_Tili_Req() { send("GS_Activity_Tili_Req"); }
// index is the meal's place in the day as the window counts it, from 1.
void GS_Activity_TiliRepair_Req(int index) { send("GS_Activity_TiliRepair_Req", {{"Index", index}}); }
void GS_Activity_LuckyDiamond_Req() { send("GS_Activity_LuckyDiamond_Req"); }
void GS_Activity_LuckyDiamondRecord_Req() { send("GS_Activity_LuckyDiamondRecord_Req"); }
void GS_Activity_ArtVoteVote_Req(int round, int avatarId) {
  send("GS_Activity_ArtVoteVote_Req", {{"Round", round}, {"AvatarId", avatarId}});
}
void GS_Activity_ArtVoteAward_Req(int round) { send("GS_Activity_ArtVoteAward_Req", {{"Round", round}}); }
// open goes in the third argument of send(), apart from the message's own fields, which stay
// empty. The step openOr of the answer chooses between the window and the event.
void GS_Activity_ArtVoteData_Req(bool open) { send("GS_Activity_ArtVoteData_Req", {}, {{"open", open}}); }
void GS_Activity_Turntable_Req() { send("GS_Activity_Turntable_Req"); }
void GS_Activity_TurntableRefresh_Req() { send("GS_Activity_TurntableRefresh_Req"); }
void GS_Activity_TurntableTargetAward_Req(int count) {
  send("GS_Activity_TurntableTargetAward_Req", {{"Count", count}});
}

namespace {
// The common course of an answer: apply the change, store the part under this path, then tell the
// windows.
Steps activityChanged(std::string_view part) { return {change, store(part), post(Event_Activity_Ack)}; }

void keepLuckyWinners(const Answer& answer) { answer["RecordList"].into(g_Self->kActivityHandler->RecordList); }
// The diamonds come when the reels stand, or at once where nobody watches them.
void holdLuckyDraw(const Answer& answer) {
  mxActivityHandler& activity = *g_Self->kActivityHandler;
  activity.luckData.hold(answer.record);
  activity.HitDiamond = answer["HitDiamond"];
  // The window is asked for by its name as text, so a rename of the class has to reach this
  // string; otherwise the diamonds would come before the reels stand.
  if (!g_Effects->isShown("qnActivityWnd_LuckyDiamond")) activity.luckData.settle();
}

void keepArtVote(const Answer& answer) {
  answer["ArtVote"].into(g_Self->kActivityHandler->ArtVote);
  // Comes after the new vote is in place, so that the check can see it.
  g_Self->kNewTagHandler->checkNewTag();
}
}  // namespace

// extern gives this const table external linkage; without it the name would be private to this
// file. In the answer to a lucky draw, holdLuckyDraw runs before the new state is stored and the
// windows hear of it.
extern const Answers activityAnswers{
    {"GS_Activity_Data_Ack", {store("ActivityInfo"), post(Event_Activity_Ack)}},
    {"GS_Activity_Sign_Ack", activityChanged("ActivityInfo.DailySign")},
    {"GS_Activity_SignRepair_Ack", activityChanged("ActivityInfo.DailySign")},
    {"GS_Activity_SignTargetAward_Ack", activityChanged("ActivityInfo.DailySign")},
    {"GS_Activity_Tili_Ack", activityChanged("ActivityInfo.DailyTili")},
    {"GS_Activity_TiliRepair_Ack", activityChanged("ActivityInfo.DailyTili")},
    {"GS_Activity_LuckyDiamond_Ack",
     {holdLuckyDraw, store("ActivityInfo.LuckyDiamond"), keepLuckyWinners, post(Event_Activity_LuckyDiamond_Ack),
      post(Event_Activity_Ack)}},
    {"GS_Activity_LuckyDiamondRecord_Ack", {keepLuckyWinners, post(Event_Activity_LuckyDiamondRecord_Ack)}},
    {"GS_Activity_ArtVoteData_Ack", {keepArtVote, openOr(OPEN(showOperateArtVoteWnd), Event_Activity_ArtVote_Ack)}},
    {"GS_Activity_ArtVoteVote_Ack", {keepArtVote, toast(11902), post(Event_Activity_ArtVote_Ack)}},
    {"GS_Activity_ArtVoteAward_Ack", {keepArtVote, change, post(Event_Activity_ArtVote_Ack)}},
    // No screen turns the wheel, so nothing waits for it to stop.
    {"GS_Activity_Turntable_Ack", {change, store("ActivityInfo.Turntable"), post(Event_Activity_Turntable_Ack)}},
    {"GS_Activity_TurntableRefresh_Ack", activityChanged("ActivityInfo.Turntable")},
    {"GS_Activity_TurntableTargetAward_Ack", activityChanged("ActivityInfo.Turntable")},
};
