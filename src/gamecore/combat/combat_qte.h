// Two ways for the player to steer: the focus that his heroes strike first, and the reaction ring that lets one of them
// strike again.
#pragma once
#include "gamecore/combat/hero.h"

class mxCombatFocus {
 public:
  void newRound() { cdRound_ = std::max(cdRound_ - 1, 0); }
  int getCountdown() const { return cdRound_; }
  void setTarget(mxHero* hero);                    // an enemy; refused while the countdown runs
  void replace(mxHero& hero) { target_ = &hero; }  // the target goes on in another body
  mxHero* getTarget() const { return target_; }
  void heroDied(const mxHero& hero);
  void clearTarget() { target_ = nullptr; }

 private:
  mxHero* target_ = nullptr;
  int cdRound_ = 0;
};

class mxCombatQte {
 public:
  explicit mxCombatQte(Battle& battle) : battle_(battle) {}
  void checkQte(mxHero& attacker, mxHero& target, Skill& skill, double damage);
  mxHero* getQteAttack();
  mxHero* getQteTarget();

  void show(const mxHero& target, bool first);
  bool isVisible() const { return visible_; }
  void touched();  // grades the touch by the time that has passed
  void update();
  void close();

 private:
  bool calcTriggerRate(const mxHero& attacker, const mxHero& target, const Skill& skill);
  void grade(EQTEEval eval);

  Battle& battle_;
  bool visible_ = false, graded_ = false;
  Ticks shown_ = 0;
  double factor_ = 1;  // a reaction's first ring closes more slowly
};
