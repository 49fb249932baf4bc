/*
 * Sends the requests for the two weeks of tasks and for the login awards, and lists by name the
 * steps that handle each answer. An answer's data is stored before its event is posted, so that
 * the windows listening for the event redraw from the new state. The data requests can also lead
 * to the opening of their window.
 */
#include "gamelogic/novice/msg_novice_task.h"

#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/novice/screens.h"

// open isn't among the fields of the request but in a separate argument. It concerns what happens
// on the answer, where openOr has both a window and an event to choose from.
void GS_NoviceTask7_Data_Req(bool open) { send("GS_NoviceTask7_Data_Req", {}, {{"open", open}}); }
void GS_NoviceTask7_Award_Req(int taskId) { send("GS_NoviceTask7_Award_Req", {{"TaskId", taskId}}); }
void GS_NoviceTask7_TargetAward_Req(int score) { send("GS_NoviceTask7_TargetAward_Req", {{"Score", score}}); }
void GS_NoviceTask7_Discount_Req(int day) { send("GS_NoviceTask7_Discount_Req", {{"Day", day}}); }

void GS_NoviceTask14_Data_Req(bool open) { send("GS_NoviceTask14_Data_Req", {}, {{"open", open}}); }
void GS_NoviceTask14_Award_Req(int taskId) { send("GS_NoviceTask14_Award_Req", {{"TaskId", taskId}}); }
void GS_NoviceTask14_TargetAward_Req(int score) { send("GS_NoviceTask14_TargetAward_Req", {{"Score", score}}); }

void GS_Activity_NoviceLogin_Req() { send("GS_Activity_NoviceLogin_Req"); }

namespace {
// The three answers that alter the first week share these steps. post must stay last, or listeners
// would read the old NoviceTask7Info.
Steps firstWeekChanged() { return {change, store("NoviceTask7Info"), post(Event_Update_NoviceTask7Info)}; }
Steps secondWeekChanged() { return {change, store("NoviceTask14Info"), post(Event_Update_NoviceTask14Info)}; }
}  // namespace

// A const at namespace scope is visible in its own source file alone unless it is declared extern.
extern const Answers noviceTaskAnswers{
    {"GS_NoviceTask7_Data_Ack",
     {store("NoviceTask7Info"), openOr(OPEN(showNoviceTask7Wnd), Event_Update_NoviceTask7Info)}},
    {"GS_NoviceTask7_Award_Ack", firstWeekChanged()},
    {"GS_NoviceTask7_TargetAward_Ack", firstWeekChanged()},
    {"GS_NoviceTask7_Discount_Ack", firstWeekChanged()},

    {"GS_NoviceTask14_Data_Ack",
     {store("NoviceTask14Info"), openOr(OPEN(showNoviceTask14Wnd), Event_Update_NoviceTask14Info)}},
    {"GS_NoviceTask14_Award_Ack", secondWeekChanged()},
    {"GS_NoviceTask14_TargetAward_Ack", secondWeekChanged()},

    {"GS_Activity_NoviceLogin_Ack", {store("ActivityInfo.NoviceLogin"), change, post(Event_Activity_Ack)}},
};
