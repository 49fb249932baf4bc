// The tavern.
#pragma once
#include <vector>

void GS_Bar_Data_Req();
void GS_Bar_Draw_Req(int barType, int count, bool again = false);
void GS_Bar_TargetAward_Req(int barType);
void GS_Bar_SetCountry_Req(int country);
void GS_Bar_SetHopeHero_Req(const std::vector<int>& hopeIds);  // 0 for an empty wish
