// The four shops.
#pragma once

// Requests for a shop's data, a purchase and a target award.
void GS_Shop_Data_Req(int shopType);
void GS_Shop_Buy_Req(int shopType, int index, int count);
void GS_Shop_TargetAward_Req(int shopType, int target);
