/*
 * Holds two units, a fighter and a guardian, that share the code around the shield. Their normal
 * attacks count weakened targets in c.count through findsOpening, pressesOn turns a count into a
 * chain to skill 2, and that skill calls handsOver. The empty rows do nothing by themselves: their
 * values and their presence are read by the attacks.
 */
#include "gamecore/combat/skill_kit.h"

// Both his forms live by the diamond shield, and pass it on when they have struck a weakened enemy.
namespace {
bool isShielded(const mxHero& hero) { return hero.battle.buffs.heroHasBuff(hero, JingangShield); }

void findsOpening(Hit& h) {
  h.give(Tiaoxin);
  // It stands before the strikes that weaken, so a target weakened by this very blow does not
  // count yet.
  if (h.cast.has(3) && h.target.is(Xuruo)) ++h.cast.count;
}
// The test of repeat keeps a repeated attack from chaining once more.
bool pressesOn(Cast& c) { return !c.repeat && c.count > 0 && c.chain(2); }

// What is left of his shield goes to a companion, and he takes a new one.
void handsOver(Cast& c) {
  // Without a shield, or without a companion to pick, nothing is passed on, but he still gets a
  // new one below.
  if (isShielded(c.hero))
    for (mxHero* ally : c.select(allyBy(ETargetType::Random_1_EXCLUDESELF))) {
      // What is left must be read before the shield is shed.
      c.give(*ally, JingangShield, c.hero.pools[Pool::Jingang].left);
      c.effect(*ally, c.skill.row.targetEffectId);
      c.heal(*ally, c.amount(c.hero.maxHp));
    }
  sheds<JingangShield>(c);
  // Has to come last, or sheds would take the new shield too.
  c.give(JingangShield);
}

// ---- The fighter ----

Terms behindShield(const Skill& s, const mxHero& target) {
  // Skill 3 raises the terms in any case, skill 4 only while he is shielded; otherwise an empty
  // Terms adds nothing.
  return s.record.raised(isShielded(s.hero) ? s.of(4, target) : Terms{}).raised(s.of(3, target));
}
void mayWeaken(Hit& h) {
  if (h.cast.has(4) && isShielded(h.cast.hero) && h.chance(100)) h.give(Xuruo);
}
void attack(Cast& c) { c.melee(15_f, all<findsOpening, mayWeaken>).finish(pressesOn); }

void cleave(Cast& c) {
  c.opening().start().at(28_f).hit(all<gives<Tiaoxin>, gives<Xuruo>>);
  c.recover().retreat().undim().call(takes<JingangShield>).finish();
}

void advance(Cast& c) { c.start().at(15_f).call(handsOver).call(healsSelf).recover().retreat().finish(); }

constexpr SkillDef xuhuang[] = {
    {.aim = front, .riseAfter = 12_f, .terms = behindShield, .act = attack},
    {.aim = frontRow, .act = cleave},
    {.act = advance},
    {},
    {},
};

// ---- The guardian ----

void mends(Cast& c) { c.heal(c.hero, c.amount(c.hero.maxHp), NO_EFFECT); }

void runIn(Cast& c) {
  c.start().charge(19_f).at(39_f).hit(all<findsOpening, gives<Xuruo, 100>>).recover().retreat().finish(pressesOn);
}

void shieldAll(Cast& c) {
  // The shield goes to each target, the heal to himself alone.
  c.opening().start().at(27_f).each(gets<JingangShield>).targetEffect().call(mends);
  c.recover().retreat().undim().finish();
}

void share(Cast& c) { c.start().at(13_f).call(handsOver).call(mends).recover().retreat().finish(); }

void enter(Cast& c) {
  const Act grow = [](Cast& c) {
    // The maximum grows by a share of the base value, so the flat part is divided by it: a ratio
    // of 0.1 and 500 points on a base of 5000 make 0.2.
    c.hero.addBuffMaxHp(c.terms().ratio + c.terms().abs / c.hero.baseMaxHp);
    c.effect(c.hero, CURE_EFFECT);
    c.bubble(c.hero, ECombatBubble::MaxHpUp);
  };
  c.start().at(10_f).call(takes<JingangShield>).call(grow).sound(SOUND_RISE).recover().retreat().finish();
}

constexpr SkillDef xuhuang1[] = {
    {.aim = front, .riseAfter = 19_f, .raisedBy = 3, .act = runIn},
    {.aim = allies, .act = shieldAll},
    {.sequence = ANIMATION_SEQUENCE_SKILL3, .act = share},
    {},
    {.trigger = Trigger::InitShow, .act = enter},
};
constexpr Unit units[] = {{1009, xuhuang, {150}}, {10091, xuhuang1, {150}}};
}  // namespace

UnitRows xuhuangUnits() { return units; }
