#include "gamecore/hero/hero_handler.h"

#include "gamebase/version.h"

void mxHeroHandler::apply(ListChange<HeroInfo> change) {
  change.Del.clear();  // heroes are never lost
  OwnedGoods::apply(std::move(change));
}

const HeroInfo* mxHeroHandler::getHeroByHeroId(std::string_view heroId) const {
  for (const HeroInfo& hero : list())
    if (hero.HeroBaseInfo.HeroId == heroId) return &hero;
  return nullptr;
}

const EquipInfo* mxHeroHandler::getHeroEquipByPos(int heroTid, int equipType) const {
  const HeroInfo* hero = find(heroTid);
  return hero ? wornEquip(*hero, equipType) : nullptr;
}
const EquipInfo* mxHeroHandler::wornEquip(const HeroInfo& hero, int equipType) {
  const auto worn = std::ranges::find(hero.EquipList, equipType, &WornEquip::EquipType);
  return worn == hero.EquipList.end() ? nullptr : &worn->Equip;
}

const MowenInfo* mxHeroHandler::getHeroMowenByPos(int heroTid, int mowenType) const {
  const HeroInfo* hero = g_VersionMgr.isOpen_Mowen() ? find(heroTid) : nullptr;
  return hero ? wornMowen(*hero, mowenType) : nullptr;
}
const MowenInfo* mxHeroHandler::wornMowen(const HeroInfo& hero, int mowenType) {
  const auto worn = std::ranges::find(hero.MowenList, mowenType, &WornMowen::MowenType);
  return worn == hero.MowenList.end() ? nullptr : &worn->Mowen;
}

const HeroBaseInfo* mxHeroHandler::getHeroBaseByEquipId(std::string_view equipId) const {
  for (const HeroInfo& hero : list())
    for (const WornEquip& worn : hero.EquipList)
      if (worn.Equip.EquipId == equipId) return &hero.HeroBaseInfo;
  return nullptr;
}
const HeroBaseInfo* mxHeroHandler::getHeroBaseByMowenId(std::string_view mowenId) const {
  for (const HeroInfo& hero : list())
    for (const WornMowen& worn : hero.MowenList)
      if (worn.Mowen.MowenId == mowenId) return &hero.HeroBaseInfo;
  return nullptr;
}

int mxHeroHandler::getSkillLevel(int heroTid, int skillId) const {
  if (const HeroInfo* hero = find(heroTid))
    for (const HeroSkillInfo& skill : hero->SkillList)
      if (skill.SkillId == skillId) return skill.Level;
  return 0;
}

bool mxHeroHandler::isPartner(int heroTid) const {
  const HeroInfo* hero = find(heroTid);
  return hero && hero->FashionAwake.MasterId != 0;
}

int mxHeroHandler::haveAwakeNum() const {
  return static_cast<int>(
      std::ranges::count_if(list(), [](const HeroInfo& hero) { return hero.HeroBaseInfo.FashionId != 0; }));
}
