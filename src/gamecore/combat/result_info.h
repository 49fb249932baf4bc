// A battle that is over, as the server keeps it: answers to fights, records of bosses and shared reports carry it.
#pragma once
#include "gamecore/combat/battle_info.h"
#include "gamecore/player/role_info.h"

class mxHero;

struct HurtData {
  double Damage{}, Behit{}, Cure{};
  int IsDie{};  // ECommonState
  // What a hero was worth to his side; the highest is its best.
  double score() const { return Damage + 1.2 * Cure + 1.5 * Behit; }
  FIELDS(Damage, Behit, Cure, IsDie)
};
HurtData hurtOf(const mxHero& hero);

struct ResultHero {
  BattleHeroDetail HeroDetail;
  ::HurtData HurtData;
  FIELDS(HeroDetail, HurtData)
};

struct ResultTeam {
  ::RoleBaseInfo RoleBaseInfo;
  std::vector<ResultHero> HeroList;
  FIELDS(RoleBaseInfo, HeroList)
};

struct ResultInfo {
  Json UUID;
  int BattleType{};  // EFuncType
  int Result{};      // EBattleResult
  std::vector<ResultTeam> Self, Enemy;
  FIELDS(UUID, BattleType, Result, Self, Enemy)
};
