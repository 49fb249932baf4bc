// The player's heroes: finding them, their order in lists, and whether they can be raised.
#pragma once
#include <array>
#include <span>
#include <string>
#include <vector>

#include "gamebase/award.h"
#include "gamebase/enum.h"
#include "gamecore/player/owned_goods.h"

ENUM(EHeroTab, All = 1, Force, Intelligence, Tili);

struct HeroFashionRow;

struct WornPiece {
  const EquipInfo* heroEquip{};
  int HeroTemplateId{};  // who wears it
};
struct WornTalisman {
  const TalismanInfo* heroEquip{};
  int HeroTemplateId{};
};
struct HeroGrow {
  double str{}, intelligence{}, vit{};
};
struct HeroName {
  std::string name;
  int quality{};  // picks the colour
};

class mxHeroHandler : public OwnedGoods<HeroInfo> {
 public:
  mxHeroHandler() : OwnedGoods(&GameData::HeroList, Event_Update_Hero) {}

  // What requests leave for the window that shows their answer.
  bool heroQualityFlag = false, heroStarUpFlag = false;  // set while such an answer is applied
  int lastType = 0;                                      // which effect the star panel plays

  void apply(ListChange<HeroInfo> change);

  // ---- Finding ----
  int getHeroCount() const { return static_cast<int>(list().size()); }
  const HeroInfo* getHeroByTemplateId(int heroTid) const { return find(heroTid); }
  const HeroInfo* getHeroByHeroId(std::string_view heroId) const;
  const EquipInfo* getHeroEquipByPos(int heroTid, int equipType) const;
  const MowenInfo* getHeroMowenByPos(int heroTid, int mowenType) const;
  static const EquipInfo* wornEquip(const HeroInfo& hero, int equipType);
  static const MowenInfo* wornMowen(const HeroInfo& hero, int mowenType);
  const HeroBaseInfo* getHeroBaseByEquipId(const std::string& equipId) const;
  const HeroBaseInfo* getHeroBaseByMowenId(const std::string& mowenId) const;
  // What any hero wears in that slot and a hero of that type could wear.
  std::vector<WornPiece> getAllHeroEquips(int heroType, int equipType) const;
  std::vector<WornTalisman> getAllHeroTalismans(int armsType) const;  // 0: of all troops
  std::vector<const WornEquip*> getHeroEquips(int heroTid) const;     // slot by slot
  static bool hasGemsOrGemshole(const HeroInfo& hero);                // a gem in anything that he wears
  int getEquipMaxQuality() const;                                     // of all worn, in the bag, or in fragments
  int getSkillLevel(int heroTid, int skillId) const;
  bool isPartner(int heroTid) const;
  bool isAwakened(int heroTid) const { return find(heroTid) && find(heroTid)->HeroBaseInfo.FashionId != 0; }
  int haveAwakeNum() const;
  int getHasCountryNum(int country) const;  // that count for the handbook
  static bool heroHaveFashionId(const HeroInfo& hero, int fashionId);
  bool haveFashionId(int fashionId) const;  // any hero

  // ---- Lists ----
  std::vector<const HeroInfo*> getWorkHeros() const;     // in the team
  std::vector<const HeroInfo*> getPartnerHeros() const;  // partners of awakened heroes, outside the team
  std::vector<const HeroInfo*> getNoUseHeros() const;    // all others, the reserve
  std::vector<const HeroInfo*> getListedHeros() const;   // these three, one after the other
  static bool isReserve(const HeroInfo& hero);
  std::vector<const HeroInfo*> getSortedHeros() const;
  std::vector<const HeroInfo*> getHeroByTabType(int heroTab) const;  // EHeroTab
  // Template ids; tab 1 stands for all countries, tab n for country n - 1.
  std::vector<int> getHeroByCountry(int countryTab, int heroTab) const;
  // Fragments of heroes of these rarities; heroes with an awakened form only on demand.
  std::vector<ResourceStack> getHerosByRarityType(std::span<const int> rarities, bool withFashion) const;

  // ---- Figures ----
  HeroGrow getHeroGrow(const HeroBaseInfo& base, int star, int qualityLevel) const;
  int getEmboitement(int heroTid, std::span<const int> suitParts) const;  // how many of them the hero wears
  bool bSuitEquiped(int heroTid, int equipTid) const;
  // As shown: with its step of quality, or that of `qualityLevel` for a preview.
  HeroName getHeroName(const HeroBaseInfo& base, int qualityLevel = 0) const;

  // ---- Can it be raised? Only what the player owns and has unlocked counts; a missing hero never can. ----
  bool getHeroCanUpgrade(const HeroInfo* hero) const;
  bool getHeroCanPhaseUp(const HeroInfo* hero) const;
  bool getHeroCanStarUp(const HeroBaseInfo* base) const;
  bool getHeroCanFate(const HeroInfo* hero, int fateId = 0) const;  // 0: any fate
  bool getHeroCanskillUp(const HeroInfo* hero) const;
  bool getHeroCanXiLian(const HeroInfo* hero) const;
  bool getHeroAwakeChange(const HeroInfo* hero, int partnerSlot) const;
  bool getHeroCanAwake(const HeroInfo* hero) const;       // a better partner for an awakened one
  bool getAwakeNotify(const HeroFashionRow& form) const;  // the form can be taken for the first time
  // 1 quality, 2 star, 3 fate, 4 skills, 5 training, 6 awakening; anything else: any of them.
  bool getHeroGrowNotify(const HeroInfo* hero, int kind = 0) const;

  bool heroHasItemCanEquip(const HeroInfo* hero) const;  // anything in the bag fits him
  bool hasBestEquipCanChange(const HeroInfo* hero, int equipType) const;
  bool hasComposeEquipChange(const HeroInfo* hero, int equipType) const;
  bool getHeroEquipNotify(const HeroInfo* hero) const;
  bool getHeroMowenNotify(const HeroInfo* hero) const;
  bool getHeroEquipCanGem(const HeroInfo* hero) const;
  bool getHeroNotify(const HeroInfo* hero) const;
  bool getBattleHeroNotify() const;  // anybody of the team has his mark
  bool getCanStarUp() const;         // anybody at all
  bool getNoUseHeroNotify() const;   // anybody of the reserve can gain a star step
  bool hasRedPoint() const { return getBattleHeroNotify(); }

  // ---- Items made of other items ----
  // Adds to `needed` what has to be at hand for `cost`: the item itself as far as it is owned, its parts for the rest.
  void calItemCompose(const Award& cost, std::vector<Award>& needed) const;
  bool canComposeOne(const Award& cost) const;
  bool canCompose(const Award& cost, bool force = false) const;
};

const HeroInfo* ownHero(int heroTid);  // of the player in the running game; nothing while he lacks him
