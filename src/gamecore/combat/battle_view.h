// Whoever watches a battle: the screen, the log, a test. A battle tells its view what happens and never asks it
// anything: the same battle is fought with and without one. Times are ticks from now on.
#pragma once
#include <span>

#include "gamecore/combat/combat_define.h"

class Battle;
struct Buff;
struct Skill;
class mxHero;

// The numbers and words that float over heroes.
ENUM(ECombatBubble, Unknown = 0, AddHp = 1, NormalDecHp = 2, WeakedDecHp = 3, UnWeakDecHp = 4, NormalViolentDecHp = 5,
     WeakedViolentDecHp = 6, UnWeakViolentDecHp = 7, PhysicDefendUp = 16, PhysicDefendDown = 17, MagicDefendUp = 20,
     MagicDefendDown = 21, PhysicMagicDefendUp = 24, PhysicMagicDefendDown = 25, ViolentUp = 30, ViolentDown = 31,
     MaxHpUp = 40, MaxHpDown = 41, Unhit = 42, Immune = 43, MpUp = 46, MpDown = 47, FanTan = 53, PhysicDamageUp = 58,
     PhysicDamageDown = 59, MagicDamageUp = 60, MagicDamageDown = 61, PhysicMagicDamageUp = 62,
     PhysicMagicDamageDown = 63, JianMian = 67, PropertyUp = 70, PropertyDown = 71, ClearShield = 75);

enum class HeroState { Invalid, Enter, Show, Fight, Die, Revive, Win };
enum class CombatState { Invalid, VS, Ready, Fight, Finish };

// How a number floats: in how many parts, when the first comes, how far apart, scattered sideways or not.
struct Floating {
  int count = 1;
  Ticks delay = 0.1_s, interval = 0.2_s;
  bool scattered = false;
};

class BattleView {
 public:
  virtual ~BattleView() = default;

  // The course of the battle. From `begins` to `ends` the watcher may read all that is const of it and of its heroes.
  virtual void begins(const Battle&) {}
  virtual void ends() {}  // it is taken down; a battle that is over stays until then
  virtual void combatState(CombatState) {}
  virtual void round(int /*of the wave*/) {}
  virtual void wave(ForceType, int /*number*/) {}                     // its heroes join next
  virtual void ring(const mxHero* /*target*/, Ticks /*runs out*/) {}  // the reaction ring opens, or closes (none)
  virtual void ringGraded(EQTEEval) {}
  virtual void energyBall(int /*number*/, ForceType, Vec2) {}
  virtual void energyBallGathered(int /*number*/, double /*energy*/) {}
  virtual void legendFull() {}  // the player's gauge has reached 100
  virtual void legendStarted(ForceType, int /*formation*/) {}
  virtual void rebornOffered() {}

  // Heroes.
  virtual void heroJoined(const mxHero&) {}
  virtual void heroLeft(const mxHero&) {}
  virtual void heroState(const mxHero&, HeroState) {}
  virtual void heroMoves(const mxHero&, Vec2 /*to*/, Ticks /*time; 0 at once*/) {}
  virtual void heroPaused(const mxHero&, bool) {}
  // Plays `name` once from `into`, then loops `next`; with no `next` it loops `name`.
  virtual void sequence(const mxHero&, std::string_view /*name*/, std::string_view /*next*/, Ticks /*into*/) {}
  // When the blows of the motion that has just begun will land, the earliest first.
  virtual void blows(const mxHero&, std::span<const Ticks>) {}
  virtual void skillStarted(const mxHero&, const Skill&) {}
  virtual void skillIcon(const mxHero&, int /*skillId*/, Ticks /*delay*/) {}
  virtual void hpChanged(const mxHero&, const mxHero* /*by*/, double /*value*/, ECombatBubble, Floating) {}
  virtual void mpChanged(const mxHero&, double /*value*/, bool /*shown*/) {}
  virtual void bubble(const mxHero&, ECombatBubble, Ticks /*delay*/) {}
  virtual void buff(const mxHero&, const Buff&, bool /*begins*/) {}
  virtual void mowen(const mxHero&, int /*buffId*/) {}  // an inscription acts

  // Effects.
  virtual void effect(const mxHero&, int /*effectId*/, Ticks /*delay*/) {}
  virtual void bomb(const mxHero& /*by*/, ForceType /*faces*/, Vec2, int /*effectId*/, Ticks /*delay*/) {}
  virtual void missile(const mxHero& /*from*/, const mxHero& /*to*/, int /*effectId*/, EPathType, Ticks /*flight*/) {}
  virtual void missileToPoint(const mxHero& /*from*/, Vec2 /*to*/, int /*effectId*/, EPathType, Ticks /*flight*/) {}
  // Dims the field behind a hero (none: light again); `lifted` stays bright as well.
  virtual void dim(const mxHero* /*attacker*/) {}
  virtual void dimLegend(bool) {}
  virtual void lifted(const mxHero&) {}
  virtual void stone(ForceType, int /*slot*/, EQiziType, bool /*set*/) {}  // a go stone is set or lifted
  virtual void shake() {}
  virtual void sound(std::string_view /*path*/) {}
};
