// A side's legend: an energy gauge, the big skill of its formation and the formation's passives.
#pragma once
#include "gamecore/combat/battle_info.h"
#include "gamecore/combat/target.h"
#include "gamecore/combat/timeline.h"

struct Formation;

class mxCombatLegend {
 public:
  mxCombatLegend(Battle& battle, ForceType side, const BattleFormation* formation);

  int getId() const { return god_ ? god_->FormationId : 0; }
  int getSkillId() const { return god_ ? god_->ActSkill.SkillId : 0; }
  bool isEmpty() const { return !formation_; }
  double getEnergy() const { return energy_; }
  int getEnergyPercent() const;
  bool isCanExec() const { return formation_ && energy_ >= 100; }
  void addEnergy(double n);
  void newRound(int round);
  void execInitPassiveSkill(mxHero& hero);
  bool execBigSkill();           // by the player's hand
  bool checkAutoExecBigSkill();  // by itself, in battles between players
  bool isExecBigSkilling() const { return actioning_; }

  // For the formations.
  Battle& battle;
  const ForceType forceType;
  Timeline timeline;
  double damageStat = 0, cureStat = 0;
  double value() const { return value_; }  // of the active skill at its level
  double teamFightValue();
  void end();  // the field is light again and everybody goes on
  double strike(mxHero& target, double amount, int attackType);
  void heal(mxHero& target, double amount);

 private:
  void fire();

  const BattleFormation* god_;
  const Formation* formation_ = nullptr;
  double energy_ = 0, value_ = 0;
  bool actioning_ = false;
};
