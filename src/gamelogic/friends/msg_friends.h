// Friends. Players go by their role ids.
#pragma once
#include <string>
#include <vector>

// The answer shows that player's card, with what can be done with a friend or with a stranger.
void askForCard(long long playerId);

void GS_Friends_List_Req();
void GS_Friends_Delete_Req(long long playerId);
void GS_Friends_Recommend_Req();
void GS_Friends_Search_Req(const std::string& content);

// Whoever has been asked is remembered as such.
void GS_Friends_Apply_Req(long long playerId);
void GS_Friends_ApplyBatch_Req(const std::vector<long long>& playerIds);

void GS_Friends_ApplyList_Req();
void GS_Friends_ApplyPass_Req(long long playerId);
void GS_Friends_ApplyPassAll_Req();
void GS_Friends_ApplyRefuse_Req(long long playerId);
void GS_Friends_ApplyRefuseAll_Req();

void GS_Friends_ActionGive_Req(long long playerId);
void GS_Friends_ActionGain_Req(long long playerId);
void GS_Friends_ActionAll_Req();

void GS_Friends_FightPreview_Req(long long playerId);
void GS_Friends_FightStart_Req(long long playerId);
