// Raising heroes, dressing them, and their souls.
#pragma once
#include <string>
#include <vector>

#include "gamecore/player/goods.h"

// Windows that refresh on the answer see these raised: they play its effect.
inline bool g_HeroUpgradeFlag = false;
inline bool g_HeroSoulUpgradeFlag = false;  // stays up until the window of the souls closes

void GS_Hero_Data_Req();
void GS_Hero_LevelUpgrade_Req(int heroTid, int count);
void GS_Hero_QualityUpgrade_Req(int heroTid);
void GS_Hero_StarUpgrade_Req(int heroTid, int kind);
void GS_Hero_FastStarUpgrade_Req(int heroTid);
void GS_Hero_SkillUpgrade_Req(int heroTid, int index, int count);
void GS_Hero_SkillFastUpgrade_Req(int heroTid);
void GS_Hero_XiulianUpgrade_Req(int heroTid, int count, bool useDiamond);
void GS_Hero_XiulianTupo_Req(int heroTid);
void GS_Hero_Compose_Req(int heroTid);
void GS_Hero_FateActive_Req(int heroTid, int fateId);

// Where a piece comes from, or goes to: a hero's slot, or the bag.
struct GearSlot {
  int SlotType{}, HeroTid{};
  std::string id;  // what it holds; "" for an empty place
};
json::object slotOf(const GearSlot& slot, std::string_view idField);
void GS_Hero_EquipWear_Req(const GearSlot& from, const GearSlot& to);
void GS_Hero_EquipSwap_Req(int heroTid, int otherTid);
void GS_Hero_EquipUpgrade_Req(int heroTid);
void GS_Hero_EquipTakeoff_Req(int heroTid);
void GS_Hero_EquipTakeon_Req(int heroTid);
void GS_Hero_TalismanWear_Req(const GearSlot& from, const GearSlot& to);
void GS_Hero_ArmsCast_Req(int heroTid);
void GS_Hero_ArmsCastConfirm_Req(int heroTid);
void GS_Hero_FashionAwake_Req(int fashionId, const std::vector<int>& partners);
void GS_Hero_FashionReset_Req(int heroTid);
void GS_Hero_FashionReplace_Req(int heroTid, int index, int partner);
void GS_Hero_MowenWear_Req(const GearSlot& from, const GearSlot& to);
void GS_Hero_MowenTakeoff_Req(int heroTid);

void GS_HeroSoul_Data_Req();
void GS_HeroSoul_Activate_Req(int heroTid);
void GS_HeroSoul_LevelUpgrade_Req(int heroTid);

// ---- What players say of a hero ----
void GS_Intro_HeroStar_Req(int heroTid);
void GS_Intro_HeroStarSet_Req(int heroTid, int star);
void GS_Intro_HeroTeam_Req(int heroTid);
void GS_Intro_HeroComment_Req(int heroTid);
void GS_Intro_HeroCommentSet_Req(int heroTid, const std::string& comment);
void GS_Intro_HeroCommentLike_Req(long long commentId, int state);
