/*
 * Asks for the Bgz data and for more fights, and turns both answers into a stored BgzInfo and
 * update events. Only the data answer opens the window, while a purchase also applies its change.
 */
#include "gamelogic/messages/msg_bgz.h"

#include "gamelogic/doors/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

void GS_Bgz_Data_Req() { send("GS_Bgz_Data_Req"); }
void GS_Bgz_BuyCombat_Req(int count) { send("GS_Bgz_BuyCombat_Req", {{"Count", count}}); }

extern const Answers bgzAnswers{
    {"GS_Bgz_Data_Ack",
     {store("BgzInfo"), OPEN(showBgzWnd), post(Event_Update_BgzInfo), post(Event_Update_BgzInfoGuide)}},
    {"GS_Bgz_BuyCombat_Ack", {store("BgzInfo"), change, post(Event_Update_BgzInfo)}},
};
