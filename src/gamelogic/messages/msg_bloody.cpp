/*
 * Sends the two Bloody requests, one without fields and one with a count.
 */
#include "gamelogic/messages/msg_bloody.h"

#include "gamelogic/messages/send.h"

void GS_Bloody_Data_Req() { send("GS_Bloody_Data_Req"); }
void GS_Bloody_AttackBuy_Req(int count) { send("GS_Bloody_AttackBuy_Req", {{"Count", count}}); }
