// The arena.
#pragma once
#include "engine/json.h"

void GS_Arena_Data_Req(bool open);  // open: its answer opens the window
void GS_Arena_CombatList_Req();
void GS_Arena_FightPreview_Req(long long playerId, int rank);
void GS_Arena_FightStart_Req(long long playerId, int rank);
void GS_Arena_SaoDang_Req();  // a sweep: the gain of a victory, without the fight
void GS_Arena_BuyCombat_Req(int count);
void GS_Arena_RecordList_Req();
void GS_Arena_BattleResult_Req(const Json& uuid);
