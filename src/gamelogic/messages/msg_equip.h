// Equipment and its gems.
#pragma once
#include "gamelogic/messages/msg_hero.h"

void GS_Equip_Compose_Req(int equipTid);
void GS_Equip_GemRemove_Req(const GearSlot& equip, int holeIndex);
