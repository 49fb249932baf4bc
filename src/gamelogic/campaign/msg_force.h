// The campaign, the elite stages and the idle road.
#pragma once
#include <vector>

// Declares the requests for three modes, told apart by prefix: GS_Force, GS_ForceElite and
// GS_Idle. None of them returns anything, so a caller learns no outcome from the call itself.
// Stages go by levelId, chapter awards by chapter, elite players by 64-bit ids.
void GS_Force_Data_Req();
void GS_Force_FightPreview_Req(int levelId);
void GS_Force_FightStart_Req(int levelId);
void GS_Force_SaoDang_Req(int levelId, int count, bool fromGetWay = false);
void GS_Force_StarAward_Req(int chapter);
void GS_Force_TargetAward_Req();

void GS_ForceElite_Data_Req();
void GS_ForceElite_FightPreview_Req(int levelId, long long playerId);
void GS_ForceElite_FightStart_Req(int levelId, const std::vector<long long>& players);
void GS_ForceElite_SaoDang_Req(int levelId, int count);
void GS_ForceElite_LevelAward_Req(int chapter, int index);

void GS_Idle_Data_Req();
void GS_Idle_PlayerList_Req();
void GS_Idle_GetGain_Req();
void GS_Idle_PassChapterAward_Req(int chapter);
void GS_Idle_FightPreview_Req();
void GS_Idle_FightStart_Req();
void GS_Idle_FastGain_Req();
