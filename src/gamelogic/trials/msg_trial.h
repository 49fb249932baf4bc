// The trials.
#pragma once

void GS_Trial_FightPreview_Req(int trialType);
void GS_Trial_FightStart_Req(int trialType);
void GS_Trial_Data_Req(bool open, int trialType = 0);  // open: its answer opens the window, and in it that trial
void GS_Trial_SaoDang_Req(int trialType);
void GS_Trial_BuyCombat_Req(int trialType, int count);
void GS_TrialBoss_Data_Req(bool open);  // open: its answer opens the window
void GS_TrialBoss_FightPreview_Req(int bossId, int level);
void GS_TrialBoss_FightStart_Req(int bossId, int level);
void GS_TrialBoss_SaoDang_Req(int bossId, int level, int count);
