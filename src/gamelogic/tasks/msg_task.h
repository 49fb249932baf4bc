// Daily tasks, titles, secret manuals, and the two passes.
#pragma once

void GS_DailyTask_Data_Req();
void GS_DailyTask_Award_Req(int taskType);
void GS_DailyTask_TargetAward_Req(int active);

void GS_Peerage_Data_Req();
void GS_Peerage_Upgrade_Req();
void GS_Peerage_UpgradeTask_Req(int taskType);

void GS_MijiTask_Data_Req(bool open);  // open: its answer opens the window
void GS_MijiTask_Award_Req(int taskType);

void GS_Overlord_Data_Req();
void GS_Overlord_ThemeSet_Req(int heroTid);
void GS_Overlord_BuyLevel_Req(int index, int count);
void GS_Overlord_LevelAward_Req(int level);  // and all below it
void GS_Overlord_Exchange_Req(int index);
void GS_Overlord_RankList_Req(bool open = false);

void GS_Zhanling_PassAward_Req(int pass);  // and all below it
