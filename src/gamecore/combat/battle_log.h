// Writes a battle down, a line for each thing that the rules did: when (seconds at battle speed 1), who, what, how
// much. What is only seen or heard is left out.
//
//     8.533  L5 Zhaoyun  skill 20140
//     8.917  R1 Archer  -412 by L5 Zhaoyun  (588)
#pragma once
#include "gamecore/combat/battle_view.h"

class BattleLog : public BattleView {
 public:
  const std::string& text() const { return text_; }

  void begins(const Battle& battle) override { battle_ = &battle; }
  void combatState(CombatState state) override;
  void round(int round) override;
  void wave(ForceType side, int number) override;
  void ring(const mxHero* target, Ticks) override;
  void ringGraded(EQTEEval eval) override;
  void energyBall(int number, ForceType side, Vec2) override;
  void energyBallGathered(int number, double energy) override;
  void legendStarted(ForceType side, int formation) override;
  void rebornOffered() override;
  void heroState(const mxHero& hero, HeroState state) override;
  void skillStarted(const mxHero& hero, const Skill& skill) override;
  void hpChanged(const mxHero& hero, const mxHero* by, double value, ECombatBubble kind, Floating) override;
  void mpChanged(const mxHero& hero, double value, bool) override;
  void bubble(const mxHero& hero, ECombatBubble kind, Ticks) override;
  void buff(const mxHero& hero, const Buff& buff, bool begins) override;
  void mowen(const mxHero& hero, int buffId) override;
  void missile(const mxHero& from, const mxHero& to, int effectId, EPathType, Ticks) override;

 private:
  void line(std::string_view what);
  void line(const mxHero& hero, std::string_view what);

  const Battle* battle_ = nullptr;
  std::string text_;
};
