// Chats, and what players share in them.
#pragma once
#include "engine/json.h"
#include "gamebase/award.h"

// Used here only by reference, so a declaration is enough; msg_chat.cpp includes msg_hero.h for
// slotOf.
struct GearSlot;

void CS_Chat_BarShare_Req(int chatType, const std::vector<Award>& drawn);
void CS_Chat_SeasonHero_Req(int chatType, const std::vector<Award>& drawn);
// uuid goes into the request in whatever JSON form the caller holds.
void CS_Chat_BattleResult_Req(int chatType, const Json& uuid);
void CS_Chat_FormationShare_Req(int chatType);
void CS_Chat_HeroShare_Req(int chatType, int heroTid);
void CS_Chat_EquipShare_Req(int chatType, const GearSlot& equip);
