// The fight to the end. `index` is the number of a good in the shop, `slot` a place on the grid.
#pragma once
struct BloodyTeamInfo;

void GS_Bloody_Data_Req();
void GS_Bloody_LevelStart_Req();  // the server chooses the level
void GS_Bloody_AttackBuy_Req(int count);
void GS_Bloody_PassLevelAward_Req(int levelId);

void GS_Bloody_ShopRefresh_Req();
void GS_Bloody_ShopSlotActive_Req(int index);
void GS_Bloody_ShopItemLock_Req(int index);
void GS_Bloody_ShopItemUnlock_Req(int index);
void GS_Bloody_ShopHeroBuy_Req(int index, int slot);
void GS_Bloody_ShopAbilityBuy_Req(int index, int heroTid);
void GS_Bloody_HeroSale_Req(int heroTid);
void GS_Bloody_SetLayout_Req(const BloodyTeamInfo& team);  // as it is to stand
// Nothing is sent while another start waits for its answer. `foodRetain`: diamonds keep the food that is left.
void GS_Bloody_FightStart_Req(bool foodRetain);

void GS_Bloody_ShopHeroTips_Req(int index);
void GS_Bloody_TeamHeroTips_Req(int teamType, int slot);
void GS_Bloody_RankList_Req();
void GS_Bloody_PlayerTeam_Req(long long playerId);
