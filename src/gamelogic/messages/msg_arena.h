// The arena.
#pragma once

void GS_Arena_Data_Req(bool open);  // open: its answer opens the window
void GS_Arena_BuyCombat_Req(int count);
