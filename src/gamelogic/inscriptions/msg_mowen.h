// Inscriptions: their levels, their locks, and the mark on new ones.
#pragma once
#include "gamelogic/hero/msg_hero.h"

void GS_Mowen_LevelUpgrade_Req(const GearSlot& mowen);
void GS_Mowen_Collect_Req(const GearSlot& mowen, bool locked);
void GS_Mowen_RemoveNew_Req(const std::string& mowenId);
