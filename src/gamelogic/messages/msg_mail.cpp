/*
 * Requests the mail list and keeps open for its answer.
 */
#include "gamelogic/messages/msg_mail.h"

#include "gamelogic/messages/send.h"

void GS_Mail_GetList_Req(bool open) { send("GS_Mail_GetList_Req", {}, {{"open", open}}); }
