// Seasons, and the tasks of their month.
#pragma once

void GS_Season_Data_Req(bool open, int tab = 0);  // open: its answer opens the window, at that ESeasonTab
void GS_Season_MonthAward_Req();
void GS_Season_HeroDraw_Req(int drawType, int count, bool again = false);
void GS_Season_HeroScore_Req(int drawType, int index, int count);
void GS_Season_ShopBuy_Req(int id);

void GS_MonthTask_Data_Req();
void GS_MonthTask_Award_Req(int taskType);
void GS_MonthTask_TargetAward_Req(int active);
