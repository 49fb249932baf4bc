// Every unit that can fight: heroes, soldiers, machines, pets and bosses.
#pragma once
#include "gamebase/resource_view.h"
#include "gamebase/table.h"

struct HeroIntroRow {
  int id{};
  Text desc0;                                    // the motto
  Text txtintroduce, txtwin, txtlose, txtclick;  // what the hero says
  std::vector<int> heroTag;                      // 0 to 3 in each of five categories
  std::vector<std::vector<int>> recommend_team;
  FIELDS(id, desc0, txtintroduce, txtwin, txtlose, txtclick, heroTag, recommend_team)
};
struct HeroIntros : Table<HeroIntroRow> {
  using Table::Table;
  std::vector<int> getHeroTag(int heroTid) const;
  std::vector<std::vector<int>> getTeam(int heroTid) const;
};
extern HeroIntros mxHeroIntroTable;

// The file names intelligence "int".
struct HeroIntelligence {
  int intelligence{};
  void visitFields(FieldVisitor& visitor) { visitor("int", intelligence); }
};
struct HeroRow : HeroIntelligence {
  int id{};
  Text name;
  int introId{}, index{};  // index: their order in lists
  int rarity{1}, qualityId{1};
  int heroType{EHeroType::STR}, attackType{EAttackType::Physic};
  int country{ECountryType::Wei}, sex{1};
  int armsType{EArmsType::Archer};
  std::vector<int> armsLevel;  // by arms type
  int avatarId{};
  std::string preShow;        // the release that brings the hero; others than heroes are never released
  std::vector<int> position;  // grid slots, the best first
  int star{1};                // on award icons
  int str{}, vit{};
  double strGrowth{}, intGrowth{}, vitGrowth{};
  int heroBookShow{};
  int skillId0{}, skillId1{}, skillId2{}, skillId3{}, skillId4{};
  int skillLvl0{}, skillLvl1{}, skillLvl2{}, skillLvl3{}, skillLvl4{};  // the quality level that opens each
  std::vector<int> skillSequence;                                       // skills in the order of the hero's turns
  bool isReleased() const;
  // Slots from 1 to 5; 0 for another.
  int skillId(int slot) const;
  int skillLockLevel(int slot) const;
  FIELDS_OF(HeroIntelligence, id, name, introId, index, rarity, qualityId, heroType, attackType, country, sex, armsType,
            armsLevel, avatarId, preShow, position, star, str, vit, strGrowth, intGrowth, vitGrowth, heroBookShow,
            skillId0, skillId1, skillId2, skillId3, skillId4, skillLvl0, skillLvl1, skillLvl2, skillLvl3, skillLvl4,
            skillSequence)
};

struct HeroArt {
  int star{8};       // that unlocks the picture
  std::string icon;  // empty: there is none
};
struct HeroTable : Table<HeroRow> {
  using Table::Table;
  std::vector<const HeroRow*> getNeedShowList() const;  // released heroes
  bool isHeroReleased(int heroTid) const;
  int getHeroCountry(int heroTid) const;
  int getHeroRarity(int heroTid) const;
  int getHeroSkillId(int heroTid, int slot) const;
  int getHeroSkillLockLevel(int heroTid, int slot) const;
  HeroArt getHeroArtStarAndIcon(int heroTid) const;
  ResourceView getAwardIconPath(int heroTid) const;
  std::string getRarityIcon(int heroTid, bool awakened) const;
  std::string getTalkString(int heroTid, int talkType) const;
};
extern HeroTable mxHeroTable;
