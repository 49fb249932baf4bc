// Equipment and its gems, and talismans.
#pragma once
#include "gamelogic/hero/msg_hero.h"

// On that hero; without one, in the bag.
GearSlot gearSlot(int heroTid, std::string id);

// The piece whose level or star was tried, while windows refresh on the answer.
inline std::string g_TriedEquip;

void GS_Equip_Compose_Req(int equipTid);
void GS_Equip_LevelUpgrade_Req(const GearSlot& equip, int count);
void GS_Equip_StarUpgrade_Req(const GearSlot& equip);

void GS_Equip_HoleOpen_Req(const GearSlot& equip);
void GS_Equip_HoleRefresh_Req(const GearSlot& equip);
void GS_Equip_GemSet_Req(const GearSlot& equip, int holeIndex, int gemTid);
void GS_Equip_GemRemove_Req(const GearSlot& equip, int holeIndex);
void GS_Equip_GemCompose_Req(const GearSlot& equip, int holeIndex, const std::vector<int>& gemTids);
void GS_Hero_EquipGemSet_Req(int heroTid);
void GS_Hero_EquipGemRemove_Req(int heroTid);

void GS_Talisman_LevelUpgrade_Req(const GearSlot& talisman, const std::vector<std::string>& consumed);
void GS_Talisman_Collect_Req(const GearSlot& talisman, ECommonState locked);
