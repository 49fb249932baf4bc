// One run of a skill: whom it strikes, what came of it so far, and the words that write its timeline.
#pragma once
#include "gamecore/combat/buff.h"
#include "gamecore/combat/skill.h"

// One strike of a run on one target.
struct Hit {
  Cast& cast;
  mxHero& target;
  EDamageResult result = EDamageResult::Unhit;
  double damage = 0;  // what HP and shields took; 0 for a dodged or refused hit
  bool killed = false, violent = false;

  void give(EBuff buff, double value = USUAL) const;  // to the target
  bool chance(double perMille) const;
  bool first() const;            // the first landing hit on this target in the run
  double drain(double n) const;  // the target loses up to n MP; how many
  void steal(double n) const;    // ... which go to the striker
};

using Act = void (*)(Cast&);
using Strike = void (*)(Hit&);
using Next = bool (*)(Cast&);

// What a missile does when it has struck.
struct Flight {
  Strike hit = nullptr;   // for a missile that did damage
  Strike each = nullptr;  // for every missile, dodged ones included
  Next then = nullptr;    // after the last one: true when another skill takes over
};

class Cast : public RefCounted {
 public:
  Cast(Skill& skill, const SkillDef& def, Cast* from, bool repeat, int argument);

  Skill& skill;
  const SkillDef& def;
  mxHero& hero;
  Battle& battle;
  const Ref<Cast> from;  // the run that this one continues
  Skill& source;         // the skill that the battle started: it stays in action until the whole chain has ended
  const bool repeat;     // the repeat granted by the reaction ring: no parts, no chains
  const int argument;    // what the chaining run passed

  Heroes targets;
  int strikes = 0;                       // strike steps done
  int landed = 0;                        // hits that did damage
  double dealt = 0;                      // their sum
  bool violent = false, killed = false;  // by any of them
  // For the unit's own use, for this run.
  double number = 0;
  int count = 0;

  // ---- Asking ----
  bool has(int index) const { return hero.skill(index) != nullptr; }
  bool firstOfLife() { return !std::exchange(skill.triggered, true); }  // true once, until its side is reborn
  bool chance(double perMille) const;
  double amount(double base) const { return skill.termsOf(def, hero).of(base); }  // as heals and shields count it
  mxHero* first() const { return targets.empty() ? nullptr : targets.front(); }
  Heroes friends() const;  // living heroes of its side, itself included
  Heroes foes() const;
  int friendCount() const;
  int foeCount() const;
  ForceType enemySide() const { return getFlipForceType(hero.forceType); }

  // ---- Doing, at once ----
  Hit strike(mxHero& target, Strike extra = nullptr);
  double heal(mxHero& target, double amount);
  // `value`: layers, or the size of a shield, where the buff has one.
  void give(mxHero& target, EBuff buff, double value = USUAL, double second = USUAL);
  void give(EBuff buff, double value = USUAL, double second = USUAL) { give(hero, buff, value, second); }
  void giveFor(mxHero& target, EBuff buff, double param1, double param2, int turns);
  bool repick();  // picks again as at first; keeps the old targets when there is nobody
  bool repick(Aim aim);
  void jump(Ticks into = 0);  // stands at its first target's side at once, that far into its motion
  bool chain(int index, const SkillDef* form = nullptr, int argument = 0);  // runs another skill in this one's place
  void icon(Ticks delay = 0);
  void bubble(mxHero& on, ECombatBubble kind);
  void effect(mxHero& on, int effectId, Ticks delay = 0);
  void bomb(ForceType side, Vec2 at, int effectId);
  void playSound(std::string_view path);
  void endRun();                    // for runs that end by an event of their own
  void later(Ticks time, Act act);  // whatever the hero does meanwhile

  // ---- Writing the timeline ----
  Cast& opening();                               // a big skill's: the card flashes, the field dims, all others pause
  Cast& charge(Ticks time = FIGHT_CHARGE_TIME);  // to its first target
  Cast& chargeTo(Vec2 place, Ticks time = FIGHT_CHARGE_TIME);
  Cast& start(std::string_view sequence = {});  // icon, motion and rise effect; times count from here
  Cast& startFallen();                          // the same for the dead
  Cast& at(Ticks time);                         // since the start
  Cast& then(Ticks time);                       // since the last step
  Cast& hit(Strike extra = nullptr);
  Cast& targetEffect();  // the row's target effect on each target
  Cast& targetBomb();    // ... in the middle of the first target's side
  Cast& call(std::function<void(Cast&)> act);
  Cast& sound(std::string_view path);
  Cast& launch(Flight flight = {});
  Cast& part(int index);       // the steps that another skill of the hero adds here
  Cast& recover();             // the rest of the motion since the last step, at least 0.1 s
  Cast& recover(Ticks since);  // ... since that time
  Cast& retreat();
  Cast& undim();
  // The end: another skill takes over, or the hero rests and the run is over. In the air: the run is over when its last
  // missile has struck. Joined: when both have come.
  void finish(Next next = nullptr);
  void finishInAir();
  void finishJoined(Next next = nullptr);
  // The usual strike: charge, start, hit, recover, retreat.
  Cast& melee(Ticks hitAt, Strike extra = nullptr) { return charge().start().at(hitAt).hit(extra).recover().retreat(); }

 private:
  friend struct Skill;
  friend struct Hit;
  bool pick(Aim aim);
  void hitAll(Strike extra);
  void fly(mxHero& target, const Flight& flight);
  void arrive(mxHero& target, const Flight& flight);
  void arrived(Hit hit, const Flight& flight);
  void tryEndInAir();
  void rest();
  void noteBlow();
  Cast& add(std::function<void()> step);

  enum class End { OnTime, InAir, Joined };
  Line* line_ = nullptr;                       // while it is being written
  Ticks started_ = 0, last_ = 0, length_ = 0;  // of the motion: its start, the last step in it, its end
  std::vector<std::vector<Ticks>> blows_;      // of each motion, since its start: for the view
  End end_ = End::OnTime;
  int launches_ = 0, flying_ = 0;  // launch steps to come, missiles in the air
  bool timeOver_ = false, over_ = false, dimmed_ = false;
  Flight flight_;
  Next joined_ = nullptr;
  Heroes struck_;
};
