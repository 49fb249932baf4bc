// What one player may know of another.
#pragma once
#include <optional>
#include <vector>

#include "gamebase/types.h"
#include "gamecore/player/goods.h"
#include "gamecore/player/role_info.h"

ENUM(ERoleState, Init, Online, Offline);  // Init: there is none yet

struct RoleStateInfo {
  int State{};  // ERoleState
  double LoginTm{};
  bool isOnline() const { return State == ERoleState::Online; }
  FIELDS(State, LoginTm)
};

struct RoleAuxInfo {
  long long LegionId{};
  std::string LegionName;  // empty outside a guild
  FIELDS(LegionId, LegionName)
};

// A hero of somebody's team.
struct CardHero : HeroBaseInfo {
  int Index{};  // his slot on the grid
  std::vector<HeroSkillInfo> SkillList{};
  std::vector<WornEquip> EquipList{};
  std::vector<Attr> AttrList{};
  FIELDS_OF(HeroBaseInfo, Index, SkillList, EquipList, AttrList)

  HeroInfo detail() const {
    HeroInfo hero;
    hero.HeroBaseInfo = *this;
    hero.SkillList = SkillList;
    hero.EquipList = EquipList;
    hero.AttrList = AttrList;
    return hero;
  }
};

struct TipsInfo {
  ::RoleBaseInfo RoleBaseInfo;
  std::vector<CardHero> HeroList;
  std::optional<::RoleAuxInfo> RoleAuxInfo{};
  std::optional<::RoleStateInfo> RoleStateInfo{};
  FIELDS(RoleBaseInfo, HeroList, RoleAuxInfo, RoleStateInfo)
};
