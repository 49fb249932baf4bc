// The activities that are always on: signing in, meals, lucky diamonds, the vote on portraits.
#pragma once

void GS_Activity_Sign_Req();
void GS_Activity_SignRepair_Req();
void GS_Activity_SignTargetAward_Req(int day);
void GS_Activity_Tili_Req();
void GS_Activity_TiliRepair_Req(int index);
void GS_Activity_LuckyDiamond_Req();
void GS_Activity_LuckyDiamondRecord_Req();
void GS_Activity_ArtVoteVote_Req(int round, int avatarId);
void GS_Activity_ArtVoteAward_Req(int round);
void GS_Activity_ArtVoteData_Req(bool open = false);
void GS_Activity_Turntable_Req();
void GS_Activity_TurntableRefresh_Req();
void GS_Activity_TurntableTargetAward_Req(int count);
