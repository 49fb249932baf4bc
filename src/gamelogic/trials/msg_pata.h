// The tower.
#pragma once

void GS_Pata_Data_Req();  // its answer opens the window
void GS_Pata_PlayerList_Req();
void GS_Pata_FightPreview_Req();
void GS_Pata_FightStart_Req();
void GS_Pata_SaoDang_Req();
void GS_Pata_BuyCombat_Req(int count);
void GS_Pata_AwardLevel_Req();  // opens the chest of the next floor
// Onto the floor that has been won, once: nothing is sent while that is under way.
void GS_Pata_Forward_Req(bool goonFight);
