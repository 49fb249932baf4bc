// The requests that start a fight outside the campaign, once the team stands.
#pragma once

void GS_Arena_FightStart_Req(long long playerId, int rank);
void GS_Bgz_FightStart_Req(int road);
void GS_Friends_FightStart_Req(long long playerId);
void GS_Pata_FightStart_Req();
void GS_Trial_FightStart_Req(int trialType);
void GS_TrialBoss_FightStart_Req(int bossId, int level);
void GS_WorldBoss_FightStart_Req(long long bid);
