// One run of a skill: whom it strikes, what came of it so far, and the words that write its timeline. skill_kit.h tells
// how they go together.
#pragma once
#include "gamecore/combat/buff.h"
#include "gamecore/combat/skill.h"

inline constexpr int NO_EFFECT = 0, CURE_EFFECT = 2001;

// One strike of a run on one target.
struct Hit {
  Cast& cast;
  mxHero& target;
  EDamageResult result = EDamageResult::Unhit;
  double damage = 0;  // what HP and shields took; 0 for a dodged or refused hit
  bool killed = false, violent = false;
  bool first = false;  // the first of the run that landed on this target

  void give(EBuff buff, double value = USUAL) const;  // to the target
  bool chance(double perMille) const;
};

using Act = void (*)(Cast&);    // something that a run does
using Strike = void (*)(Hit&);  // what follows from a hit that landed
using Next = bool (*)(Cast&);   // true when another skill has taken over

// What follows from a missile, 0.4 s after it has struck.
struct Flight {
  Strike hit = nullptr;   // for one that did damage
  Strike each = nullptr;  // for every one, dodged ones included; before `hit`
};

class Cast : public RefCounted {
 public:
  Cast(Skill& skill, const SkillDef& def, Cast* from, int argument = 0);

  Skill& skill;
  const SkillDef& def;
  mxHero& hero;
  Battle& battle;
  const Ref<Cast> from;  // the run that chained this one, or that it is a part of
  Skill& source;         // the skill that the battle started: it stays in action until the whole chain has ended
  const bool repeat;     // the normal attack once more, granted by the reaction ring
  const int argument;    // what `from` passed

  Heroes targets;
  int strikes = 0;                       // hit steps so far, the running one included
  int landed = 0;                        // hits that did damage
  double dealt = 0;                      // their sum
  bool violent = false, killed = false;  // by any of them
  Heroes struck;                         // who took them, each once

  // As the skill's rows say, unless the run changes them.
  bool spread;
  int hitEffectId, flyEffectId;

  // For the unit's own use, for this run.
  double number = 0;
  int count = 0;
  Heroes marked;

  // ---- Asking ----
  bool has(int index) const { return hero.skill(index) != nullptr; }
  bool firstOfLife() { return !std::exchange(skill.triggered, true); }  // true once, until its side is reborn
  bool firstOfRound();                                                  // true once for each number of a round
  bool chance(double perMille) const;
  Terms terms() const { return skill.termsOf(def, hero); }
  double amount(double base) const { return terms().of(base); }  // as heals and shields count it
  mxHero* first() const { return targets.empty() ? nullptr : targets.front(); }
  mxHero* attacker() const;      // who hit this hero last, while he lives
  Heroes select(Aim aim) const;  // picks, and leaves `targets` as they are
  Heroes friends() const;        // living heroes of its side, itself included
  Heroes foes() const;
  int friendCount() const;
  int foeCount() const;
  ForceType enemySide() const { return getFlipForceType(hero.forceType); }

  // ---- Doing, at once ----
  Hit strike(mxHero& target, Strike extra = nullptr);
  double heal(mxHero& target, double amount, int effectId = CURE_EFFECT);  // a fallen hero gets up by it
  double drain(mxHero& target, double mp);                                 // as much of it as the target has; how much
  double steal(mxHero& target, double mp);                                 // ... and the hero gets it
  // `value`: layers, or the size of a shield, where the buff has one.
  void give(mxHero& target, EBuff buff, double value = USUAL, double second = USUAL);
  void give(EBuff buff, double value = USUAL, double second = USUAL) { give(hero, buff, value, second); }
  void giveFor(mxHero& target, EBuff buff, Terms terms, int turns);  // one of the property buffs
  bool repick() { return repick(def.aim); }                          // keeps the old targets when there is nobody
  bool repick(Aim aim);
  void jump(Ticks into = 0);  // stands at its first target's side at once, that far into its motion
  bool chain(int index, const SkillDef* form = nullptr, int argument = 0);  // runs another skill in this one's place
  void rest();                                                              // the hero idles, and those it hit react
  void later(Ticks time, Act act);                                          // whatever the hero does meanwhile
  void iconOf(int index);                                                   // over the hero; skills 0 and 1 have none
  void bubble(mxHero& on, ECombatBubble kind);
  void effect(mxHero& on, int effectId, Ticks delay = 0);
  void bomb(ForceType side, Vec2 at, int effectId);
  void playSound(std::string_view path);
  // Something of the run is under way by itself, as missiles are: a run that ends in the air waits for it.
  void hold() { ++underWay_; }
  void release();

  // ---- Writing the timeline ----
  Cast& opening();                               // a big skill's: the card flashes, the field dims, all others pause
  Cast& charge(Ticks time = FIGHT_CHARGE_TIME);  // to its first target
  Cast& chargeTo(Vec2 place, Ticks time = FIGHT_CHARGE_TIME);
  Cast& withoutIcon();                                          // for the motions that follow
  Cast& start(std::string_view sequence = {});                  // icon, motion and rise effect; times count from here
  Cast& startFallen(int effectId = COMBAT_DEATHATTACK_EFFECT);  // the same for the dead, and on to 31/30 s
  Cast& at(Ticks time);                                         // since the start
  Cast& then(Ticks time);                                       // since the last step
  Cast& hit(Strike extra = nullptr);                            // every target
  Cast& hits(std::initializer_list<Ticks> times, Strike extra = nullptr);
  Cast& hitColumn(int column, Strike extra = nullptr);  // the targets that stand there: 1 is the front
  Cast& launch(Flight flight = {});                     // a missile at every target
  // A missile to a place of the other side: the row's target effect bursts there and `lands` says what it does.
  Cast& launchTo(Vec2 place, Act lands);
  Cast& targetEffect();            // the row's target effect on each target
  Cast& targetBomb(float dx = 0);  // ... in the middle of the first target's side, or that much nearer
  Cast& call(std::function<void(Cast&)> act);
  Cast& each(void (*act)(Cast&, mxHero& target));  // for every target
  Cast& sound(std::string_view path);
  Cast& part(int index, const SkillDef* form = nullptr, int argument = 0);  // the steps that another skill adds here
  Cast& recover() { return recover(last_); }  // the rest of the motion since the last step, at least 0.1 s
  Cast& recover(Ticks since);                 // ... since that time
  Cast& retreat();
  Cast& undim();
  Cast& melee(Ticks hitAt, Strike extra = nullptr) { return charge().start().at(hitAt).hit(extra).recover().retreat(); }
  Cast& shoot(Ticks launchAt, Flight flight = {}) { return start().at(launchAt).launch(flight).recover(); }
  // The end: `next` takes over, or the run is over and those it hit react.
  void finish(Next next = nullptr);        // now
  void finishInAir(Next next = nullptr);   // with its last missile; the hero idles now
  void finishJoined(Next next = nullptr);  // at the later of the two

 private:
  friend struct Skill;
  enum class End { OnTime, InAir, Joined };

  bool admit();
  bool isCurrent() const;
  Cast& add(std::function<void()> step);
  Cast& begin(Ticks length, std::function<void()> step);
  void noteBlow();
  void aside(Ticks time, std::function<void()> step);
  void lift();
  EPathType path() const { return def.arc ? EPathType::Bezier : EPathType::Line; }
  void fly(mxHero& target, Flight flight);
  void finishLater(End end, Next next);
  void tryEnd();

  Line* line_ = nullptr;                       // while it is being written
  Ticks started_ = 0, last_ = 0, length_ = 0;  // of the motion: its start, the last step in it, its end
  Ticks afterStroke_ = 0;                      // how long it goes on after its last blow
  std::vector<std::vector<Ticks>> blows_;      // of each motion, since its start: for the view
  int number_ = 0;                             // among the runs of its source
  End end_ = End::OnTime;
  Next next_ = nullptr;
  int underWay_ = 0;  // launches to come and missiles in the air
  bool timeOver_ = false, dimmed_ = false, showsIcon_ = true;
};
