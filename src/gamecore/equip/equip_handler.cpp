#include "gamecore/equip/equip_handler.h"

FoundEquip mxEquipHandler::getEquipById(const std::string& equipId) const {
  if (const EquipInfo* equip = find(equipId)) return {equip, 0};
  for (const HeroInfo& hero : g_GameData->HeroList)
    for (const WornEquip& worn : hero.EquipList)
      if (worn.Equip.EquipId == equipId) return {&worn.Equip, hero.key()};
  return {};
}

int mxEquipHandler::isEquipOnHero(const EquipInfo* equip) const {
  if (!equip) return 0;
  for (const HeroInfo& hero : g_GameData->HeroList)
    if (std::ranges::any_of(hero.EquipList,
                            [&](const WornEquip& worn) { return worn.Equip.EquipId == equip->EquipId; }))
      return hero.key();
  return 0;
}

bool mxEquipHandler::btempIdEquipHave(int equipTid) const {
  return std::ranges::find(list(), equipTid, &EquipInfo::TemplateId) != list().end();
}
