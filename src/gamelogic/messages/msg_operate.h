// Live events.
#pragma once
#include <string>

// All five put their arguments into the request as they are, so a valid index and count are up to
// the caller.
void GS_Operate_LimitTimeShop_Req(const std::string& eventUUID, int index, int count);
void GS_Operate_PropsExchange_Req(const std::string& eventUUID, int index, int count);
void GS_Operate_JiZi_Req(const std::string& eventUUID, int index, int count);
void GS_Operate_HolidayTaskScoreAward_Req(const std::string& eventUUID, int index, int count);
void GS_Operate_ResourceExchange_Req(const std::string& eventUUID, int index, int count);
