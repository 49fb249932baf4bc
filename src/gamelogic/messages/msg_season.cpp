/*
 * Requests the season's data and stores the answer before the window opens, which happens only if
 * the request kept open.
 */
#include "gamelogic/messages/msg_season.h"

#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/season/screens.h"

void GS_Season_Data_Req(bool open) { send("GS_Season_Data_Req", {}, {{"open", open}}); }

extern const Answers seasonAnswers{
    {"GS_Season_Data_Ack", {store("SeasonInfo"), post(Event_Update_Season), ifKept("open", {OPEN(showSeasonWnd)})}},
};
