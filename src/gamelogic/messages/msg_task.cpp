/*
 * Requests the MijiTask data and stores the answer, which then either opens the window or
 * refreshes it.
 */
#include "gamelogic/messages/msg_task.h"

#include "gamebase/events.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/tasks/screens.h"

void GS_MijiTask_Data_Req(bool open) { send("GS_MijiTask_Data_Req", {}, {{"open", open}}); }

namespace {
// Runs after the store, so both ways find the new data. The event is sent only when the window
// isn't opened.
void showOrRefreshMiji(const Answer& answer) {
  if (fromJson<bool>(at(answer.kept, "open"))) return SHOW(showMijiWnd);
  g_GameEventMgr.sendEvent(Event_Update_MijiTask);
}
}  // namespace

extern const Answers taskAnswers{
    {"GS_MijiTask_Data_Ack", {store("MijiTaskInfo"), showOrRefreshMiji}},
};
