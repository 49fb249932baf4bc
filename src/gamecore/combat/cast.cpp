// What a run asks, and what it does at once.
#include "gamecore/combat/cast.h"

#include "gamecore/combat/battle.h"
#include "gamecore/combat/formula.h"

// The giver is the striking hero, the receiver the one he struck; the second value stays at USUAL.
void Hit::give(EBuff buff, double value) const { cast.give(target, buff, value); }
bool Hit::chance(double perMille) const { return cast.chance(perMille); }

// A chained run or a part takes `source` from its parent, so a whole chain answers to one skill.
// `source` must stay declared before `repeat`, which compares it with `skill`: a run handed to a
// different skill is no repeat. `spread` and the two effect ids are copies, so a run may change
// them without touching the def or the row.
Cast::Cast(Skill& skill, const SkillDef& def, Cast* from, int argument)
    : skill(skill),
      def(def),
      hero(skill.hero),
      battle(hero.battle),
      from(from),
      source(from ? from->source : skill),
      repeat(&source == &skill && skill.repeating),
      argument(argument),
      spread(def.spread),
      hitEffectId(skill.row.hitEffectId),
      flyEffectId(skill.row.flyEffectId),
      dimmed_(from && from->dimmed_) {}

// What stands in front of a run, and of a part of one: its condition, once per life, somebody to pick.
bool Cast::admit() {
  skill.source = &source;
  // The condition is asked before firstOfLife(), which uses up the one chance by answering: a
  // condition that fails leaves it unspent.
  if (def.when && !def.when(*this)) return false;
  if (def.once && !firstOfLife()) return false;
  return def.aim.side == ESideType::None || repick();
}

// What comes late of a run that was cut short, or has handed over, neither ends nor continues anything.
bool Cast::isCurrent() const { return source.isRunning(number_); }

// ---- Asking ----

bool Cast::firstOfRound() {
  const int round = battle.round.getCurRound();
  // The answer also stores the round on the skill, so a second question in the same round gets
  // false, even from another run.
  return std::exchange(skill.round, round) != round;
}
bool Cast::chance(double perMille) const { return battle.isSucceedRate(perMille); }

mxHero* Cast::attacker() const {
  // The hero remembered may have fallen or left since his blow, so callers must expect null.
  mxHero* last = hero.lastAttacker;
  return last && !last->isDie() && !last->isGone ? last : nullptr;
}
Heroes Cast::select(Aim aim) const {
  // A side named by the def wins; the side in `aim` counts only where the def has None.
  return selectTarget(hero, skill.index, def.aim.side == ESideType::None ? aim.side : def.aim.side, aim);
}
Heroes Cast::friends() const { return battle.getLiveHeros(hero.forceType); }
Heroes Cast::foes() const { return battle.getLiveHeros(enemySide()); }
int Cast::friendCount() const { return battle.getLivedHeroCount(hero.forceType); }
int Cast::foeCount() const { return battle.getLivedHeroCount(enemySide()); }

// ---- Doing ----

Hit Cast::strike(mxHero& target, Strike extra) {
  // Refused before anything is drawn or counted: the caller gets a Hit with damage 0 and `extra`
  // is not called.
  if (hero.isGone || target.isGone) return {*this, target};
  // opening() paused everybody but the hero, so a target must run again to react to the blow.
  if (dimmed_) target.resume();
  Hit hit = calcDamage(*this, target);
  // Dodged and refused hits stop here, so `extra` may rely on damage above 0, and the sums below
  // count landed hits only.
  if (hit.damage <= 0) return hit;
  ++landed;
  dealt += hit.damage;
  violent |= hit.violent;
  killed |= hit.killed;
  // Set before `extra` runs, so it can act once per target: three landed hits on one hero give
  // true, false, false.
  hit.first = addOnce(struck, target);
  if (def.startles) target.playBehit(hitEffectId, skill.index == 1);
  if (extra) extra(hit);
  return hit;
}

double Cast::heal(mxHero& target, double amount, int effectId) {
  if (dimmed_) target.resume();
  const double gained = calcCure(battle, &hero, target, &skill, amount);
  effect(target, effectId);
  return gained;
}

double Cast::drain(mxHero& target, double mp) {
  // With 30 MP left and 50 asked for, 30 are taken and returned; steal() hands on just that sum.
  const double taken = std::min(target.curMp, mp);
  target.addMp(-taken);
  return taken;
}
double Cast::steal(mxHero& target, double mp) {
  const double taken = drain(target, mp);
  hero.addMp(taken);
  return taken;
}

void Cast::give(mxHero& target, EBuff buff, double value, double second) {
  battle.buffs.give(buff, &hero, target, value, second);
}
void Cast::giveFor(mxHero& target, EBuff buff, Terms terms, int turns) {
  // Share, fixed amount and turns all come from the caller here, where give() passes values that
  // may be USUAL.
  battle.buffs.createBuff(&hero, target, buff, terms.ratio, terms.abs, turns);
}

bool Cast::repick(Aim aim) {
  Heroes picked = select(aim);
  if (picked.empty()) return false;
  targets = std::move(picked);
  // New targets picked on a dimmed field must be brightened too; before the dimming this does
  // nothing.
  lift();
  return true;
}

// Its targets stay bright on the dimmed field.
void Cast::lift() {
  if (!dimmed_) return;
  for (const mxHero* target : targets) battle.view.lifted(*target);
}

void Cast::jump(Ticks into) {
  // With no target the hero neither moves nor plays his motion.
  if (!first()) return;
  hero.moving = true;
  hero.moveTo(first()->getBeattackPosition(hero, skill.index), 0);
  if (into) hero.play(skill.sequence(def), into);
}

bool Cast::chain(int index, const SkillDef* form, int argument) {
  Skill* next = hero.skill(index);
  // False when the hero lacks the skill or its run is refused. A Next can return this as it is:
  // the calling run then goes on to its own ending.
  return next && next->run(this, form, argument);
}

void Cast::rest() {
  hero.idle();
  source.checkHitedTargetPassiveSkill();
}

void Cast::aside(Ticks time, std::function<void()> step) {
  const Ref<Line> line = make<Line>();
  // The step holds a bare pointer to the run, whose own timeline may be over by then; this
  // reference keeps the run alive until the step has been played.
  line->keepAlive.push_back(this);
  line->wait(time);
  line->add(std::move(step));
  battle.clock.playLoose(line, &hero);
}
void Cast::later(Ticks time, Act act) {
  aside(time, [this, act] { act(*this); });
}

// ---- What is only seen and heard ----

void Cast::iconOf(int index) {
  if (const Skill* shown = index >= 2 ? hero.skill(index) : nullptr) battle.view.skillIcon(hero, shown->skillId, 0);
}
void Cast::bubble(mxHero& on, ECombatBubble kind) { battle.view.bubble(on, kind, 0); }
void Cast::effect(mxHero& on, int effectId, Ticks delay) {
  if (effectId) battle.view.effect(on, effectId, delay);
}
void Cast::bomb(ForceType side, Vec2 at, int effectId) {
  if (effectId) battle.view.bomb(hero, side, at, effectId, 0);
}
void Cast::playSound(std::string_view path) { battle.view.sound(path); }
