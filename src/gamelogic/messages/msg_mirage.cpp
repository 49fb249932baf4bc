/*
 * Sends the request for the Mirage data, without any fields.
 */
#include "gamelogic/messages/msg_mirage.h"

#include "gamelogic/messages/send.h"

void GS_Mirage_Data_Req() { send("GS_Mirage_Data_Req"); }
