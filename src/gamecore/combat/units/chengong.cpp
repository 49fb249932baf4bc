/*
 * Builds everything on the Zhanli state: attack and ambush spread it, blast and answer turn it
 * into Hunluan, and gloat heals by the number of enemies who have it. Entry 3 serves two purposes,
 * and its own trigger tells which one is due.
 */
#include "gamecore/combat/skill_kit.h"

// He makes enemies tremble, throws those who do into chaos, and heals for each of them.
namespace {
void attack(Cast& c) { c.part(4).shoot(11_f, {gives<Zhanli, 300>}).finishInAir(); }

void blast(Cast& c) {
  c.opening().start().at(15_f).targetBomb().sound(SOUND_RISE);
  c.at(40_f).sound(SOUND_BOMB).hit(against<Zhanli, gives<Hunluan>>).recover().undim().finish();
}

void ambush(Cast& c) { c.part(4).start().at(11_f).targetEffect().at(17_f).hit(gives<Zhanli, 500>).recover().finish(); }

// As he enters it hardens him for good; from then on it answers blows.
void harden(Cast& c) {
  const Act grow = [](Cast& c) {
    c.hero.addDefend({Scope::Physic, Scope::Magic}, c.terms());
    c.bubble(c.hero, ECombatBubble::PhysicMagicDefendUp);
  };
  // isEntering reads this trigger, so the change makes every later use an answer and lets the
  // hardening happen only once.
  c.skill.trigger = Trigger::Beattacked;
  c.start().sound(SOUND_RISE).at(20_f).call(grow).recover().finish();
}
void answer(Cast& c) {
  // The first answer makes the attacker tremble; a second, while that lasts, throws him into
  // chaos.
  const auto unnerve = [](Cast& c, mxHero& attacker) { c.give(attacker, attacker.is(Zhanli) ? Hunluan : Zhanli); };
  c.start().at(20_f).call(turnsOnAttacker).each(unnerve).sound(SOUND_RISE).recover().finish();
}
bool isEntering(Cast& c) { return c.skill.trigger == Trigger::InitShow; }
// wasAttacked has to stand before the look at lastAttacker. A trembling attacker is always
// answered, others in 300 of 1000 cases.
bool isDue(Cast& c) { return isEntering(c) || (wasAttacked(c) && (c.chance(300) || c.hero.lastAttacker->is(Zhanli))); }

void gloat(Cast& c) {
  const auto trembling = static_cast<double>(whoIs(c.foes(), Zhanli).size());
  if (trembling == 0) return;
  c.start().sound(SOUND_RISE).at(10_f);
  // The number is captured now, so enemies who change state before the heal don't alter it: three
  // trembling give three times the amount.
  c.call([trembling](Cast& c) { c.heal(c.hero, trembling * c.amount(c.hero.getAttack())); }).recover();
}

constexpr SkillDef chengong[] = {
    {.aim = front, .act = attack},
    {.aim = enemies, .act = blast},
    {.aim = frontRow, .act = ambush},
    {.trigger = Trigger::InitShow,
     .sequence = ANIMATION_SEQUENCE_SHOW,
     .when = isDue,
     .act = [](Cast& c) { isEntering(c) ? harden(c) : answer(c); }},
    {.sequence = ANIMATION_SEQUENCE_WIN, .part = gloat},
};
constexpr Unit units[] = {{4005, chengong}};
}  // namespace

UnitRows chengongUnits() { return units; }
