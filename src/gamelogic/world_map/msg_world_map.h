// The world map. No screen asks for its data, which alone opens it.
#pragma once

// The default brings the domain up to date in the background. Pass true only where the map is to
// come up with the answer.
void GS_World_Data_Req(bool open = false);
void GS_World_OpenFog_Req(int fogId);
void GS_World_MainCityUpgrade_Req();
void GS_World_TechUpgrade_Req(int techId);
void GS_World_FoodCollect_Req();
void GS_World_WoodCollect_Req();
void GS_World_PeopleCollect_Req();
// The node must be of the matching kind, as fields and woods have separate requests and level
// tables.
void GS_WorldFarmland_Upgrade_Req(int nodeId);
void GS_WorldWoodland_Upgrade_Req(int nodeId);

void GS_WorldSmithy_Upgrade_Req();
void GS_WorldSmithy_CraftActive_Req(int templateId);
void GS_WorldSmithy_Cast_Req(int craftId, int count);
// A cast in progress is named by its index from here on.
void GS_WorldSmithy_CastComplete_Req(int index);
void GS_WorldSmithy_CastSpeed_Req(int index);
void GS_WorldSmithy_CastCancel_Req(int index);

void GS_WorldEvent_Ask_Req(int nodeId, int questionId, int answer);
void GS_WorldEvent_AskEnd_Req(int nodeId);
// The first roll and each later one use this same request, and the one below closes the event.
void GS_WorldEvent_Rolling_Req(int nodeId);
void GS_WorldEvent_RollingEnd_Req(int nodeId);

// Cities, markets and villages have nothing to offer yet.
void GS_WorldCity_Data_Req();
void GS_WorldCity_NodeData_Req();
void GS_WorldCity_FightStart_Req();
void GS_WorldCity_FightResult_Req();
void GS_WorldCity_Refresh_Req();
void GS_WorldCity_RefreshCD_Req();
void GS_WorldMarket_Upgrade_Req();
void GS_WorldMarket_ShopBuy_Req();
void GS_WorldMarket_ShopRefresh_Req();
void GS_WorldVillage_Upgrade_Req();
