// Guilds. Players go by their role ids.
#pragma once
#include <string>
#include <vector>

// Finding one, and leaving it
void GS_Legion_Recommend_Req();
void GS_Legion_Search_Req(const std::string& nameOrId);
void GS_Legion_TipsInfo_Req(long long legionId);  // its answer shows that guild
void GS_Legion_Create_Req(int icon, const std::string& name, int joinLevel, int confirm);
void GS_Legion_Apply_Req(long long legionId);
void GS_Legion_JoinQuick_Req();
void GS_Legion_ClearJoinCD_Req();
void GS_Legion_Quit_Req();

// The player's own
void GS_Legion_Data_Req(bool open, int func = 0);  // open: its answer opens the window, and that ElegionFuncType
void GS_Legion_Members_Req();
void GS_LegionAux_LogList_Req();

// What officers do
void GS_Legion_ApplyList_Req();
void GS_Legion_ApplyPass_Req(long long playerId);
void GS_Legion_ApplyPassAll_Req();
void GS_Legion_ApplyRefuse_Req(long long playerId);
void GS_Legion_ApplyRefuseAll_Req();
void GS_Legion_Kick_Req(long long playerId);
void GS_Legion_NameChange_Req(const std::string& name);
void GS_Legion_IconChange_Req(int icon);
void GS_Legion_SignChange_Req(const std::string& notice);
void GS_Legion_JoinSet_Req(int joinLevel, int confirm);
void GS_Legion_OfficialSet_Req(long long playerId, int office);

// What members do
void GS_LegionAux_Donate_Req(int moneyType);
void GS_LegionAux_DonateTarget_Req(int target);
void GS_LegionAux_Dinner_Req(int meal, int moneyType);  // 0: for nothing
void GS_LegionAux_Rolling_Req();
void GS_LegionAux_RollingEnd_Req();

// The boss. The battle reports its result itself.
void GS_LegionBoss_FightPreview_Req();
void GS_LegionBoss_FightStart_Req(const std::vector<int>& buffIds);
void GS_LegionBoss_SaoDang_Req();
void GS_LegionBoss_PassAward_Req(int bossId);
void GS_LegionBoss_BuyCombat_Req(int count);
void GS_LegionBoss_RankList_Req();
void GS_LegionBoss_RecordList_Req();
