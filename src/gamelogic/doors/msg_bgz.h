// The island doors. The start of a fight: fight_starts.h.
#pragma once

void GS_Bgz_Data_Req();
void GS_Bgz_FightPreview_Req(int road);
void GS_Bgz_PassAward_Req();
void GS_Bgz_DailyAward_Req();  // no window offers it
void GS_Bgz_BuyCombat_Req(int count);
void GS_Bgz_OpenClue_Req();  // the server chooses which
