#include "gamelogic/messages/msg_chat.h"

#include "gamelogic/messages/send.h"

void CS_Chat_BattleResult_Req(int chatType, const Json& uuid) {
  send("CS_Chat_BattleResult_Req", {{"ChatType", chatType}, {"UUID", uuid}});
}
