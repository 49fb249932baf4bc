// Messages that serve no single feature.
#pragma once
#include <string>

void GS_Game_Data_Req();
void GS_Game_ActCode_Req(const std::string& code);
void GS_Reset_RoleName_Req(const std::string& name);
void GS_Reset_HeadId_Req(int headId);
void GS_Reset_HeadFrameId_Req(int headFrameId);
void GS_Reset_StyleId_Req(int styleId);
void GS_Bag_HeadFrameActive_Req(int itemId);  // the item that unlocks it
void GS_Bag_PlayerStyleActive_Req(int itemId);
// The window that asks quietly shows by itself what it got.
void GS_Exchange_Money_Req(int moneyType, int count, bool quietly = false);
void GS_Exchange_Discount_Req(int moneyType, int count);
void GS_Func_UnlockAward_Req(int funcType);
void GL_Game_Process_Req(const std::string& name);  // how far a new player has come, each step once
void GS_Game_SkipGuide_Req();

// Asks again for data that the server has called out of date, by the number of the request. Opens no window.
void SyncMsg(int request);
