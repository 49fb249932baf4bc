// What raising heroes costs and brings.
#pragma once
#include "gamebase/attr.h"
#include "gamebase/color.h"
#include "gamebase/table.h"

struct HeroBase {
  std::vector<double> fateHeroGrowth;  // the bonus of a fate at star n, as a share of its attribute
  struct FashionAwake {
    double attrFactor{};  // share of a partner's fight value, twice that in the hero's own slot
    int unlockStar{};
    Award resetCost;
    FIELDS(attrFactor, unlockStar, resetCost)
  } fashionAwake;
  FIELDS(fateHeroGrowth, fashionAwake)
};
extern BaseTable<HeroBase> kHeroBaseTable;

// ---- Levels ----
struct HeroLevelRow {
  int lvl{};
  int exp{};       // hero experience from the level below
  int skillLvl{};  // the highest level of this hero's skills
  FIELDS(lvl, exp, skillLvl)
};
struct HeroLevels : Table<HeroLevelRow> {
  using Table::Table;
  // Hero experience for the next `count` levels, as far as there are so many.
  int getExp(int level, int count) const;
  // The lowest hero level that lets a skill rise above `skillLevel`.
  int getHeroSkillMinLevel(int skillLevel) const;
};
extern HeroLevels mxHeroLevelUpgradeTable;

// ---- Quality: steps within colours. Table 1 alone says which step has which colour. ----
struct HeroQualityRow {
  int id{}, lvl{};
  int quality{};  // EQuality
  int heroLvl{};
  double mainAttrRate{1};
  std::vector<Award> costList;
  FIELDS(id, lvl, quality, heroLvl, mainAttrRate, costList)
};
struct QualityStep {
  int quality{}, step{};
};
struct HeroQualities : Table<HeroQualityRow> {
  using Table::Table;
  // A level that the table lacks costs and brings what the cheapest does.
  const HeroQualityRow& getRecord(int qualityId, int level) const;
  QualityStep exchangeHeroQuality(int level) const;
  bool changeColor(int level) const;
  std::string getHeroQualityName(int level) const;
  std::string_view getHeroFrameTex(int level) const { return getOtherFrameTex(exchangeHeroQuality(level).quality); }
  Color getHeroNameColor(int level) const { return getItemColor(exchangeHeroQuality(level).quality); }
};
extern HeroQualities mxHeroQualityTable;

struct HeroRarityRow {
  int rarity{};
  int qualityLvl{}, qualityMax{};
  double rate{1};  // on the growth of attributes
  int soul{};      // hero soul for a fragment
  int star{}, starMax{};
  FIELDS(rarity, qualityLvl, qualityMax, rate, soul, star, starMax)
};
extern Table<HeroRarityRow> mxHeroRarityTable;

// ---- Stars, each with seven steps between ----
struct FragAndSoul {
  int frag{}, soul{};
  bool operator==(const FragAndSoul&) const = default;
};
struct HeroStarRow {
  int star{}, starLvl{};
  int costFrag{}, costSoul{};
  double mainAttrRate{1};
  std::vector<int> attr;  // an attribute and what this step adds to it
  FIELDS(star, starLvl, costFrag, costSoul, mainAttrRate, attr)
};
struct HeroStars : Table<HeroStarRow> {
  using Table::Table;
  // What making a hero of fragments costs.
  FragAndSoul getHeroComposeNeed(int heroTid) const;
  // The step after this one; nothing at the top.
  FragAndSoul getHeroStarNeed(int star, int starLevel) const;
};
extern HeroStars mxHeroStarUpgradeTable;

// ---- Training ----
struct HeroXiulianRow {
  int rarity{}, lvl{};
  int attrMax{};  // of each trained attribute; twice that for the hero's main one
  int cost{};     // breakthrough items
  int heroLvl{};
  FIELDS(rarity, lvl, attrMax, cost, heroLvl)
};
extern Table<HeroXiulianRow> mxHeroXiulianUpgradeTable;

// ---- Halls of the hero souls ----
struct HeroSoulRow {
  int id{}, country{}, index{};
  FIELDS(id, country, index)
};
struct HeroSouls : Table<HeroSoulRow> {
  using Table::Table;
  std::span<const HeroSoulRow> getCountryList(int country) const { return getRecords(country); }
  const HeroSoulRow* getRecord(int country, int position) const;
};
// Heroes that are still to come have no place in their hall.
void leaveOutUnreleased(std::vector<HeroSoulRow>& rows);
extern HeroSouls mxHeroSoulTable;

struct HeroSoulLevelRow {
  int lvl{};
  int hp{}, atk{}, def{};
  int roleLvl{}, heroStar{}, costFrag{};
  std::vector<Award> costList;
  // As shown: HP, physical attack and defence, magic attack and defence.
  std::vector<int> attr() const { return {hp, atk, def, atk, def}; }
  FIELDS(lvl, hp, atk, def, roleLvl, heroStar, costFrag, costList)
};
extern Table<HeroSoulLevelRow> mxHeroSoulUpgradeTable;

// ---- Fates: two heroes who make one of them stronger ----
struct HeroFateRow {
  int id{};
  int hid{}, tid{};  // the hero, and the partner who must be there too
  int attrType{};
  FIELDS(id, hid, tid, attrType)
};
struct HeroFates : Table<HeroFateRow> {
  using Table::Table;
  // The latest first.
  std::vector<const HeroFateRow*> getHeroFateRecord(int heroTid) const;
};
extern HeroFates mxFateHeroTable;
