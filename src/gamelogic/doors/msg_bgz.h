// The island doors.
#pragma once

void GS_Bgz_Data_Req();
void GS_Bgz_FightPreview_Req(int road);
void GS_Bgz_FightStart_Req(int road);
void GS_Bgz_PassAward_Req();
void GS_Bgz_DailyAward_Req();  // no window offers it
void GS_Bgz_BuyCombat_Req(int count);
void GS_Bgz_OpenClue_Req();  // the server chooses which
