// What a battle is made from. The server sends a BattleInfo with every fight that it lets start; the training ground
// and the practice server write the same record. All of it comes from outside: misfits are left out or made to fit.
#pragma once
#include "gamebase/record.h"

// [type, addition or first value, value], as the lists of the record hold them. Missing numbers read as 0.
struct BattleTriple {
  int Type{};
  double A{}, B{};
  int has = 0;  // how many of the three were given
};
template <>
struct RecordCodec<BattleTriple> {
  static void read(BattleTriple& triple, const Json& value);
  static Json write(const BattleTriple& triple);
};

struct BattleSkill {
  int SkillId{}, Level{}, Index{};  // Index 1 is the normal attack, 2 the big skill, and so on
  FIELDS(SkillId, Level, Index)
};

struct BattleArms {
  int Type{}, Level{};
  std::vector<int> AbilityList{};
  FIELDS(Type, Level, AbilityList)
};

struct BattleHeroDetail {
  int Index{};  // the slot on the grid
  int TemplateId{};
  long long HeroId{};
  int AvatarId{}, FashionId{}, Level{}, QualityLevel{1}, Star{1};
  double FV{1};
  int State{};
  std::optional<double> HPPct{}, MagicPct{};  // health and energy that he brings from his last fight
  std::vector<BattleSkill> SkillList{};
  std::vector<BattleTriple> AttrList{};  // attribute, addition type, value
  std::optional<BattleArms> Arms{};
  std::vector<BattleTriple> BuffList{};  // buff id and its two values
  FIELDS(Index, TemplateId, HeroId, AvatarId, FashionId, Level, QualityLevel, Star, FV, State, HPPct, MagicPct,
         SkillList, AttrList, Arms, BuffList)
};

struct BattleFormation {
  int FormationId{}, Level{};
  BattleSkill ActSkill{};
  std::vector<int> PasSkill{};
  std::optional<double> Energy{};
  FIELDS(FormationId, Level, ActSkill, PasSkill, Energy)
};

struct BattleRole {
  long long RoleId{};
  std::string RoleName{};
  int Level{}, HeadId{}, HeadFrameId{};
  double FV{};
  int VipLevel{};
  FIELDS(RoleId, RoleName, Level, HeadId, HeadFrameId, FV, VipLevel)
};

struct BattleTeam {
  std::optional<BattleRole> RoleBaseInfo{};
  std::optional<BattleFormation> Formation{};
  std::vector<BattleHeroDetail> HeroList{};
  std::optional<std::vector<BattleTriple>> BuffList{};  // an empty list still lets the heroes' own buffs act
  double Factor{1};
  FIELDS(RoleBaseInfo, Formation, HeroList, BuffList, Factor)
};

struct BattleInfo {
  Json UUID{};
  int BattleType{};
  long long RandomSeed{};
  int MaxRound{20};
  std::optional<double> EndTm{};
  std::vector<BattleTeam> Self{}, Enemy{};  // one team a wave
  FIELDS(UUID, BattleType, RandomSeed, MaxRound, EndTm, Self, Enemy)
};

// What the player did, and at which frame of the battle. Played again, the same touches give the same battle.
enum class TouchKind { BigSkill = 1, Focus, Ring, Legend, Auto, EnergyBall, Reborn };
struct BattleTouch {
  int Frame{};
  TouchKind Kind{};
  int Value{};  // a slot, the number of a ball, or 1 and 0 for yes and no
  FIELDS(Frame, Kind, Value)
};

// All that decides a battle.
struct BattleRecord {
  int CombatType{8};
  int TrialType{};
  long long PlayerId{};  // whose formation leads the left side
  int PlayerLevel{100};
  bool Auto{};
  bool CanReborn{};   // the player may buy a second life in a world-boss battle
  double Clock{300};  // seconds that the battle may last
  BattleInfo Info{};
  std::vector<BattleTouch> Touches{};
  FIELDS(CombatType, TrialType, PlayerId, PlayerLevel, Auto, CanReborn, Clock, Info, Touches)
};
