// Requests that raise something by a step, or strike a blow, for what there is plenty of. Whoever makes them touches
// on, many times: the answer to one doesn't hold the next touch back.
#pragma once
#include <string_view>

inline constexpr std::string_view kStrokes[] = {
    "GS_Hero_LevelUpgrade_Req",     "GS_Hero_StarUpgrade_Req",       "GS_Hero_SkillUpgrade_Req",
    "GS_Hero_XiulianUpgrade_Req",   "GS_Hero_EquipUpgrade_Req",      "GS_Hero_FateActive_Req",
    "GS_HeroSoul_LevelUpgrade_Req", "GS_Formation_LevelUpgrade_Req", "GS_Formation_ActSkillLevel_Req",
    "GS_Equip_LevelUpgrade_Req",    "GS_Equip_StarUpgrade_Req",      "GS_Mowen_LevelUpgrade_Req",
    "GS_Artifact_LevelUpgrade_Req", "GS_Artifact_StarUpgrade_Req",   "GS_Artifact_FateActive_Req",
    "GS_Artifact_FateUpgrade_Req",  "GS_World_MainCityUpgrade_Req",  "GS_World_TechUpgrade_Req",
    "GS_WorldFarmland_Upgrade_Req", "GS_WorldWoodland_Upgrade_Req",  "GS_WorldSmithy_Upgrade_Req",
    "GS_WorldMarket_Upgrade_Req",   "GS_WorldVillage_Upgrade_Req",   "GS_EndlessMine_Dig_Req",
    "GS_EndlessMine_Drill_Req",     "GS_EndlessMine_Bomb_Req",       "GS_Operate_LimitTimeCatcherCoin_Req",
};
