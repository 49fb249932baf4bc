// What a player owns, as the server sends it: counted stacks, and pieces that are each of their own.
#pragma once
#include <string>
#include <vector>

#include "gamebase/attr.h"
#include "gamebase/part.h"

struct ResourceStack {
  int Id{};
  long long Count{};
  long long ExpireTm{};  // props only: server time in seconds, 0 for never
  int key() const { return Id; }
  FIELDS(Id, Count, ExpireTm)
};

// ---- Gear: a piece lies in the bag or inside the record of the one hero who wears it ----
struct GemHole {
  int Index{};            // from 1
  int Shape{}, GemTid{};  // no gem: an empty hole
  FIELDS(Index, Shape, GemTid)
};
struct EquipAttrs {
  std::vector<Attr> MAttr;
  double Addition{};  // a rate on top of every main attribute
  FIELDS(MAttr, Addition)
};
struct EquipInfo {
  std::string EquipId;
  int TemplateId{}, Quality{}, Level{}, Star{};
  double FV{};
  std::vector<GemHole> GemList{};  // the holes opened so far, at most five
  EquipAttrs AttrInfo{};
  const std::string& key() const { return EquipId; }
  FIELDS(EquipId, TemplateId, Quality, Level, Star, FV, GemList, AttrInfo)
};

struct MowenSubAttr {
  Attr SubAttr;
  int Level{}, Excellence{};
  FIELDS(SubAttr, Level, Excellence)
};
struct MowenInfo {
  std::string MowenId;
  int TemplateId{}, Level{};
  Attr MainAttr{};
  std::vector<MowenSubAttr> SubAttrList{};
  int New{}, Collected{};  // ETrueORFalse: not yet seen; locked by the player
  const std::string& key() const { return MowenId; }
  FIELDS(MowenId, TemplateId, Level, MainAttr, SubAttrList, New, Collected)
};

struct TalismanInfo {
  std::string UUID;
  int TemplateId{}, Level{};
  long long Exp{};
  std::vector<Attr> AttrList;
  std::vector<int> AbilityList;
  int Collected{};
  const std::string& key() const { return UUID; }
  FIELDS(UUID, TemplateId, Level, Exp, AttrList, AbilityList, Collected)
};

// ---- Heroes ----
struct HeroArms {
  int Type{}, Level{};
  std::vector<int> AbilityList;
  FIELDS(Type, Level, AbilityList)
};
struct HeroBaseInfo {
  int TemplateId{};
  std::string HeroId{};
  int AvatarId{}, Level{};
  int QualityLevel{}, Quality{};  // the step, counted from 1; records without it carry the colour
  int Star{}, StarLevel{};        // 1 to 8, and the step 0 to 7 within the star
  double FV{};
  int FashionId{};  // 0: not awakened
  HeroArms Arms{};
  FIELDS(TemplateId, HeroId, AvatarId, Level, QualityLevel, Quality, Star, StarLevel, FV, FashionId, Arms)
};
struct WornEquip {
  int EquipType{};
  EquipInfo Equip;
  FIELDS(EquipType, Equip)
};
struct WornMowen {
  int MowenType{};
  MowenInfo Mowen;
  FIELDS(MowenType, Mowen)
};
struct HeroSkillInfo {
  int SkillId{}, Level{}, Index{};  // level 0: not unlocked yet
  FIELDS(SkillId, Level, Index)
};
struct HeroFateInfo {
  int FateId{}, Star{};
  FIELDS(FateId, Star)
};
struct HeroXiulian {
  int Level{};
  std::vector<Attr> AttrList;
  FIELDS(Level, AttrList)
};
struct HeroFashionAwake {
  int MasterId{};               // the awakened hero whom this one serves as a partner
  std::vector<int> FollowList;  // an awakened hero's partners, by slot 1 to 3
  std::vector<int> FashionList;
  FIELDS(MasterId, FollowList, FashionList)
};
struct HeroInfo {
  ::HeroBaseInfo HeroBaseInfo;
  std::vector<WornEquip> EquipList;
  std::vector<WornMowen> MowenList;
  TalismanInfo Talisman;  // without a template id: none is worn
  std::vector<HeroSkillInfo> SkillList;
  std::vector<HeroFateInfo> FateHeroList;
  HeroXiulian Xiulian;
  HeroFashionAwake FashionAwake;
  std::vector<Attr> AttrList;
  int key() const { return HeroBaseInfo.TemplateId; }
  FIELDS(HeroBaseInfo, EquipList, MowenList, Talisman, SkillList, FateHeroList, Xiulian, FashionAwake, AttrList)
};
