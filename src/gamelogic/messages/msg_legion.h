// Guilds.
#pragma once

void GS_Legion_Data_Req(bool open);               // open: its answer opens the window
void GS_Legion_TipsInfo_Req(long long legionId);  // its answer shows that guild
void GS_LegionBoss_BuyCombat_Req(int count);
