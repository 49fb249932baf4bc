// Chats, and what players share in them.
#pragma once
#include "engine/json.h"

void CS_Chat_BattleResult_Req(int chatType, const Json& uuid);
