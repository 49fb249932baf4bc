// Live events. Requests name the event by its UUID; answers bring the whole list of its kind.
#pragma once
#include <string>

struct FusionMoves;

// Names no event. The target window sends it when it comes back into view, because progress that
// falls short of a target is not announced by the server.
void GS_Operate_Data_Req();
// `request`: that of the event's kind, such as "GS_Operate_LoginSum_Req".
void claimEventTarget(std::string_view request, const std::string& uuid, int index);
void GS_Operate_DailyActive_Req(const std::string& uuid);

// ---- Shops and exchanges ----
void GS_Operate_LimitTimeShop_Req(const std::string& uuid, int index, int count);
void GS_Operate_PropsExchange_Req(const std::string& uuid, int index, int count);
void GS_Operate_JiZi_Req(const std::string& uuid, int index, int count);
void GS_Operate_ResourceExchange_Req(const std::string& uuid, int index, int count);
// `index` is the target's own Index, neither its place on the track nor the amount it asks for;
// the exchange window looks it up by that amount before sending.
void GS_Operate_PropsExchangeTarget_Req(const std::string& uuid, int index);
void GS_Operate_LimitTimeFashion_Req(const std::string& uuid);
void GS_Operate_FashionShop_Req(const std::string& uuid, int fashionId);

// ---- Draws ----
void GS_Operate_LimitTimeHeroDraw_Req(const std::string& uuid, int count);
void GS_Operate_LimitTimeHeroScore_Req(const std::string& uuid, int index);
void GS_Operate_LimitVipHeroAward_Req(const std::string& uuid, int index);
void GS_Operate_PrayLanternDraw_Req(const std::string& uuid, int count);
void GS_Operate_PrayLanternTarget_Req(const std::string& uuid, int floor);
// `index` counts the candidates from 1. The choosing window keeps 0 for "none picked" and disables
// its button then, so it does not send 0.
void GS_Operate_PrayLanternSelect_Req(const std::string& uuid, int index);
void GS_Operate_PrayLanternUltimate_Req(const std::string& uuid);
void GS_Operate_LimitVipHeroDraw_Req(const std::string& uuid, int count);

// ---- Games ----
void GS_Operate_ScratchCard_Req(const std::string& uuid, int index);
// `index` is the Index field of the ScratchTarget whose claim button was tapped.
void GS_Operate_ScratchCardTarget_Req(const std::string& uuid, int index);
void GS_Operate_ScratchCardReset_Req(const std::string& uuid);
// `cipher` holds one character per wheel, '1' to '5', the first wheel first: wheels on 1, 5, 2 and
// 1 are sent as "1521".
void GS_Operate_CipherBox_Req(const std::string& uuid, const std::string& cipher);
void GS_Operate_BarrageCmd_Req(const std::string& uuid, int lang);
void GS_Operate_LimitTimeCatcherCoin_Req(const std::string& uuid, int count);
void GS_Operate_LimitTimeCatcherGrab_Req(const std::string& uuid, int heroTid);
void GS_Operate_LimitTimeCatcherAward_Req(const std::string& uuid);
// The four fusion requests take no UUID, unlike the others of this group.
void GS_Operate_FusionData_Req();
void GS_Operate_FusionAward_Req(int target);
void GS_Operate_FusionFriendsRank_Req();
void GS_Operate_FusionUpdate_Req(const FusionMoves& moves);  // saves the scores and the board while the player plays on

// ---- The holiday ----
void GS_Operate_HolidayTaskLevelAward_Req(const std::string& uuid, int level);
void GS_Operate_HolidayTaskScoreAward_Req(const std::string& uuid, int index, int count);
void GS_Operate_HolidayTaskBuyLevel_Req(const std::string& uuid, int count);
void GS_Operate_HolidayTaskData_Req(bool open = false);
void GS_Operate_HolidayTaskTaskAward_Req(const std::string& uuid, int taskId, int exp);
