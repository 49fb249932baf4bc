// The player's heroes.
#pragma once
#include "gamecore/player/owned_goods.h"

class mxHeroHandler : public OwnedGoods<HeroInfo> {
 public:
  mxHeroHandler() : OwnedGoods(&GameData::HeroList, Event_Update_Hero) {}

  // What requests leave for the window that shows their answer.
  int lastSkillIndex = -1;                               // the skill raised last; 5 for all at once, -1 for none
  bool heroQualityFlag = false, heroStarUpFlag = false;  // set while such an answer is applied
  int lastType = 0;                                      // which effect the star panel plays
  int StarLevel = 0;                                     // before a quick star-up
  HeroFateInfo lastFate;                                 // before its activation

  void apply(ListChange<HeroInfo> change);

  int getHeroCount() const { return static_cast<int>(list().size()); }
  const HeroInfo* getHeroByTemplateId(int heroTid) const { return find(heroTid); }
  const HeroInfo* getHeroByHeroId(std::string_view heroId) const;
  const EquipInfo* getHeroEquipByPos(int heroTid, int equipType) const;
  const MowenInfo* getHeroMowenByPos(int heroTid, int mowenType) const;
  static const EquipInfo* wornEquip(const HeroInfo& hero, int equipType);
  static const MowenInfo* wornMowen(const HeroInfo& hero, int mowenType);
  const HeroBaseInfo* getHeroBaseByEquipId(std::string_view equipId) const;
  const HeroBaseInfo* getHeroBaseByMowenId(std::string_view mowenId) const;
  int getSkillLevel(int heroTid, int skillId) const;
  bool isPartner(int heroTid) const;  // of an awakened hero
  int haveAwakeNum() const;
};
