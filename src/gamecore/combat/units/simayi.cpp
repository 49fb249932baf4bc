/*
 * Zuzhou from his attacks prepares the ground for Xuruo from the big skill, and the number of
 * enemies with Xuruo then sets how much his fourth skill takes off the damage. That skill has two
 * sides: a hook inside the reckoning of damage, and rob, a counter after it. Bide and scheme bring
 * the MP on which his lasting growth depends.
 */
#include "gamecore/combat/skill_kit.h"

// He curses and bides his time: whenever that fills his MP he grows stronger for good.
namespace {
template <Ticks delay = 0>
void glows(Cast& c) {
  c.effect(c.hero, c.skill.row.targetEffectId, delay);
}

void attack(Cast& c) {
  c.part(4).chargeTo(getFormationRowFrontPos(c.hero.forceType, c.first()->slot())).call(glows<9_f>);
  c.start().sound(SOUND_RISE).at(15_f).hit(gives<Zuzhou, 500>).recover().retreat().finish();
}

void storm(Cast& c) {
  c.opening().start().at(19_f).call(glows<>).sound(SOUND_RISE);
  // The curse is asked for before it is given, so only a target cursed by an earlier blow is
  // weakened; a fresh curse pays off next time.
  c.at(31_f).hit(all<against<Zuzhou, gives<Xuruo>>, gives<Zuzhou, 500>>).recover().retreat().undim().finish();
}

void bide(Cast& c) {
  const Act gather = [](Cast& c) {
    c.battle.buffs.removeHeroAllDebuff(c.hero);
    c.hero.addMp(40);
    // He needs to come within 40 of the maximum beforehand. One who is already full passes as well
    // and grows with each such turn.
    if (c.hero.curMp < mxHero::maxMp) return;
    c.hero.addDealt({Scope::Physic, Scope::Magic}, c.terms());
    c.bubble(c.hero, ECombatBubble::PhysicMagicDamageUp);
  };
  c.part(4).start().at(16_f).call(gather).sound(SOUND_RISE).recover().finish();
}

// Every weakened enemy takes that much from the damage that he suffers.
Terms byWeakened(const Skill& s, const mxHero&) {
  // The fallen are left out, even if they still carry Xuruo. Three weakened enemies at a record of
  // 0.05 make 0.15.
  const auto isWeakened = [](const mxHero* foe) { return !foe->isDie() && foe->is(Xuruo); };
  return s.record * static_cast<double>(
                        std::ranges::count_if(s.hero.battle.getHeros(getFlipForceType(s.hero.forceType)), isWeakened));
}
// There may be no last attacker, so that is asked first; equal MP is not enough.
bool byRicher(Cast& c) { return c.hero.lastAttacker && c.hero.lastAttacker->curMp > c.hero.curMp; }
void rob(Cast& c) {
  const auto take = [](Cast& c, mxHero& attacker) {
    // An attacker with nothing to take leaves the turn silent.
    if (c.steal(attacker, 10) > 0) c.playSound(SOUND_RISE);
  };
  c.call(glows<>).start().at(17_f).call(turnsOnAttacker).each(take).recover().finish();
}

void scheme(Cast& c) {
  c.start().at(15_f).call(gainsMp<10>).sound(SOUND_RISE);
  c.at(30_f).call(takesFor<PhysicMagicDamageUp, 2>).sound(SOUND_RISE).recover();
}

// With no weakened enemy the ratio is zero, and the hook stays out of it.
constexpr Hook simayiSkill3{
    .takes = {.place = 120, .when = [](const Damage& d) { return d.asked->terms(d.target).ratio > 0; }}};
constexpr SkillDef simayi[] = {
    {.aim = front, .rises = false, .act = attack},
    {.aim = enemies, .act = storm},
    {.act = bide},
    {.trigger = Trigger::Beattacked,
     .hook = &simayiSkill3,
     .sequence = ANIMATION_SEQUENCE_SHOW,
     .rises = false,
     .terms = byWeakened,
     .when = byRicher,
     .act = rob},
    {.sequence = ANIMATION_SEQUENCE_SHOW,
     .rises = false,
     .when = [](Cast& c) { return c.hero.curMp < 50; },
     .part = scheme},
};
constexpr Unit units[] = {{1004, simayi}};
}  // namespace

UnitRows simayiUnits() { return units; }
