// The world boss.
#pragma once

void GS_WorldBoss_Data_Req(bool open);  // open: its answer opens the window
void GS_WorldBoss_BuyCombat_Req(int count);
