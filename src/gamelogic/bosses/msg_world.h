// The world boss.
#pragma once
#include "engine/json.h"

void GS_WorldBoss_Data_Req(bool open);  // open: its answer opens the window
void GS_WorldBoss_BuyCombat_Req(int count);
void GS_WorldBoss_FightPreview_Req(const Json& bid);
void GS_WorldBoss_FightStart_Req(const Json& bid);
void GS_WorldBoss_SaoDang_Req(const Json& bid);
void GS_WorldBoss_RankList_Req(const Json& bid);
void GS_WorldBoss_RecordList_Req();
void GS_WorldBoss_FightReborn_Req(const Json& fightReadyAckData);
