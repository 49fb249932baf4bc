/*
 * Fetches the leaders of the rankings, either to open their window or to refresh quietly.
 */
#include "gamelogic/messages/msg_rank.h"

#include "gamebase/events.h"
#include "gamecore/feature/rank_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/ranks/screens.h"

void GS_Rank_Top_Req(bool open) {
  if (open)
    send("GS_Rank_Top_Req", {}, {{"open", true}});
  else
    sendQuietly("GS_Rank_Top_Req");
}

namespace {
// The list is replaced whole before anything is shown. A quiet request kept no "open", so its
// answer only posts the update event.
void takeTops(const Answer& answer) {
  g_Self->kRankHandler->RankTopList = fromJson<std::vector<RankTop>>(answer["RankTopList"].value);
  if (fromJson<bool>(at(answer.kept, "open")))
    SHOW(showRankWnd);
  else
    g_GameEventMgr.sendEvent(Event_Update_Rank);
}
}  // namespace

extern const Answers rankAnswers{
    {"GS_Rank_Top_Ack", {takeTops}},
};
