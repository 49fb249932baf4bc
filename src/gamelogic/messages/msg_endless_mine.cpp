/*
 * Sends the request to exchange an award, named by its index, count times.
 */
#include "gamelogic/messages/msg_endless_mine.h"

#include "gamelogic/messages/send.h"

void GS_EndlessMine_ExchangeAward_Req(int index, int count) {
  send("GS_EndlessMine_ExchangeAward_Req", {{"Index", index}, {"Count", count}});
}
