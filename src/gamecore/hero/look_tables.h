// How units look and sound, and what the marks on them mean.
#pragma once
#include "gamebase/table.h"

// ---- Names of attributes ----
struct HeroAttrNames {
  const std::string& getAttrDesc(int attrType) const;     // the long description
  const std::string& getItemPropStr(int attrType) const;  // the short label
  std::string getAttrIcon(int attrType) const;
};
inline constexpr HeroAttrNames mxHeroAttrLangTable;

// ---- Figures ----
struct HeroAvatarRow {
  int avatarId{};
  std::string bone;  // the figure, without extension
  int hudOffsetY{};  // height of bar and numbers above the feet
  int idleHitFrame{}, idleRiseEffect{};
  std::string heroIcon, heroHandBook, lordhead, lordHeadArt;
  int heroArtUnlock{8}, heroArtExist{}, heroArtSceneId{};
  double focusOffsetY() const { return hudOffsetY / 2.0; }
  FIELDS(avatarId, bone, hudOffsetY, idleHitFrame, idleRiseEffect, heroIcon, heroHandBook, lordhead, lordHeadArt,
         heroArtUnlock, heroArtExist, heroArtSceneId)
};
void liftHuds(std::vector<HeroAvatarRow>& rows);
extern Table<HeroAvatarRow> mxHeroAvatarTable;

// The looks of a hero, by his id. Other ids are an avatar's own, or 100 times one: a portrait, its large picture.
int avatarOf(int id);
bool isPortrait(int id);

struct HeroSoundRow {
  int avatarId{};
  std::string sequenceName, sound;
  int soundFrame{};  // at 30 a second
  std::string attackSound;
  FIELDS(avatarId, sequenceName, sound, soundFrame, attackSound)
};
struct DelayedSound {
  std::string sound;
  double delay{};
};
struct HeroSounds : Table<HeroSoundRow> {
  using Table::Table;
  DelayedSound getSound(int avatarId, std::string_view sequence) const;
  const HeroSoundRow* getAttackSoundRecord(int avatarId, int skillIndex) const;
  std::span<const HeroSoundRow> getSoundList(int avatarId) const { return getRecords(avatarId); }
};
extern HeroSounds mxHeroAvatarSoundTable;

// ---- Buffs and effects ----
struct HeroBuffRow {
  int id{};
  Text name, description;
  std::string showIcon;
  int round{};
  double param1{}, param2{};
  int bossImmune{}, canClear{}, removeWhenDied{}, replaceadd{};
  FIELDS(id, name, description, showIcon, round, param1, param2, bossImmune, canClear, removeWhenDied, replaceadd)
};
struct HeroBuffs : Table<HeroBuffRow> {
  using Table::Table;
  const std::string& getBuffShowIconPath(int buffId) const;  // empty: no icon
  const std::string& getBuffDesc(int buffId) const;
};
extern HeroBuffs mxHeroBuffTable;

struct HeroEffectRow {
  int id{};
  std::string effectPath, sequenceName;
  bool isLoop{};
  double timeScale{1}, scale{1};
  bool parentNode{};  // moves with the unit
  bool rotateY{}, heroBehide{};
  std::string dummy;  // the bone where it starts
  int attackEffectPosX{}, attackEffectPosY{};
  std::string sound;
  FIELDS(id, effectPath, sequenceName, isLoop, timeScale, scale, parentNode, rotateY, heroBehide, dummy,
         attackEffectPosX, attackEffectPosY, sound)
};
extern Table<HeroEffectRow> mxHeroEffectTable;

// ---- Awakened forms ----
struct HeroFashionRow {
  int id{}, heroTid{}, avatarId{};
  Text name;
  std::string preShow;
  int sceneId{};
  int skillId0{}, skillId1{}, skillId2{}, skillId3{}, skillId4{};
  std::vector<Award> costList;
  FIELDS(id, heroTid, avatarId, name, preShow, sceneId, skillId0, skillId1, skillId2, skillId3, skillId4, costList)
};
struct HeroFashions : Table<HeroFashionRow> {
  using Table::Table;
  std::vector<const HeroFashionRow*> getHeroRecord(int heroTid) const;
  std::vector<const HeroFashionRow*> getShowRecordList() const;
  bool isFashionHeroAndShow(int heroTid) const;
  const HeroFashionRow* getRecordByAvatarid(int avatarId) const;
  const HeroFashionRow* getRecordByItem(int propsId) const;
  int getSceneId(int heroTid, int fashionId) const;
};
extern HeroFashions mxHeroFashionTable;

struct FashionUnlockRow {
  int lvl{}, num{};
  FIELDS(lvl, num)
};
struct AwakeSlots {
  int allowed{1}, nextLevel{}, nextAllowed{};
  bool operator==(const AwakeSlots&) const = default;
};
struct FashionUnlocks : Table<FashionUnlockRow> {
  using Table::Table;
  AwakeSlots getLockNum(int playerLevel) const;
};
extern FashionUnlocks mxHeroFashionUnlockTable;
