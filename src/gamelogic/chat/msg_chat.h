// Chats, and what players share in them. Before a share: `g_Self->kChatHandler->isCdEnd(EChatType::EWorld)`.
#pragma once
#include "engine/json.h"
#include "gamebase/award.h"

struct GearSlot;

void CS_Chat_Send_Req(int chatType, const std::string& text, long long targetId = 0);
void CS_Chat_Data_Req(int chatType, int start);  // the lines before the newest `start`

void CS_Chat_BarShare_Req(int chatType, const std::vector<Award>& drawn);
void CS_Chat_SeasonHero_Req(int chatType, const std::vector<Award>& drawn);
void CS_Chat_BattleResult_Req(int chatType, const Json& uuid);
void CS_Chat_FormationShare_Req(int chatType);
void CS_Chat_HeroShare_Req(int chatType, int heroTid);
void CS_Chat_EquipShare_Req(int chatType, const GearSlot& equip);
void CS_Chat_LegionInvite_Req(int chatType);

// For a share whose line doesn't hold all of it. The answer shows it.
void CS_Chat_ActionData_Req(int chatId, long long uuid);
