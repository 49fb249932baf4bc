/*
 * Sends the requests of the island doors and says what follows on each answer. A request is a name
 * with its fields; bgzAnswers gives the steps for an answer's name. Data is stored ahead of the
 * events, since the windows that hear them read the run from the stored BgzInfo.
 */
#include "gamelogic/doors/msg_bgz.h"

#include "gamecore/combat/combat_define.h"
#include "gamelogic/doors/screens.h"
#include "gamelogic/messages/fights.h"
#include "gamelogic/messages/send.h"

void GS_Bgz_Data_Req() { send("GS_Bgz_Data_Req"); }
void GS_Bgz_FightPreview_Req(int road) { send("GS_Bgz_FightPreview_Req", {{"Road", road}}); }
void GS_Bgz_FightStart_Req(int road) { send("GS_Bgz_FightStart_Req", {{"Road", road}}); }
void GS_Bgz_PassAward_Req() { send("GS_Bgz_PassAward_Req"); }
void GS_Bgz_DailyAward_Req() { send("GS_Bgz_DailyAward_Req"); }
void GS_Bgz_BuyCombat_Req(int count) { send("GS_Bgz_BuyCombat_Req", {{"Count", count}}); }
void GS_Bgz_OpenClue_Req() { send("GS_Bgz_OpenClue_Req"); }

namespace {
// Some servers tell at once that it has taken an attempt.
void countAttempt(const Answer& answer) {
  // Without BgzInfo in the answer the stored one stays, and no event is posted.
  if (!answer["BgzInfo"].value.is_null()) update("BgzInfo", Event_Update_BgzInfo)(answer);
}
// Both steps go in front of those of startFight, unlessFighting first.
Steps enterDoor() {
  Steps steps = startFight(COMBAT_TYPE_BGZ);
  steps.insert(steps.begin(), {unlessFighting, countAttempt});
  return steps;
}
}  // namespace

// `extern` is needed because a const at namespace level is otherwise visible in this file only.
// The pass award posts an event of its own, so that the run's window plays the doors' entrance
// instead of just redrawing.
extern const Answers bgzAnswers{
    {"GS_Bgz_Data_Ack",
     {store("BgzInfo"), OPEN(showBgzWnd), post(Event_Update_BgzInfo), post(Event_Update_BgzInfoGuide)}},
    {"GS_Bgz_FightPreview_Ack", {store("EnemyTeam"), post(Event_GS_Bgz_FightPreview_Ack, "Road")}},
    {"GS_Bgz_FightStart_Ack", enterDoor()},
    {"GS_Bgz_FightResult_Ack", endFight({store("BgzInfo"), change}, Event_Bgz_FightResult_Ack, Event_Update_BgzInfo)},
    {"GS_Bgz_PassAward_Ack", {store("BgzInfo"), change, post(Event_Update_BgzPassAward)}},
    {"GS_Bgz_DailyAward_Ack", {store("BgzInfo"), change, post(Event_Update_BgzInfo)}},
    {"GS_Bgz_BuyCombat_Ack", {store("BgzInfo"), change, post(Event_Update_BgzInfo)}},
    {"GS_Bgz_OpenClue_Ack", {toast(10672), store("BgzInfo"), change, post(Event_Update_BgzInfo)}},
};
