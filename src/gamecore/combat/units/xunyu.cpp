/*
 * Heals, shields and feeds allies, and ties himself to one of them. Skill 3 picks the champion as
 * the battle opens and keeps him in partner; its serve part is then taken in by attack and
 * restore. At his death championLives checks the same partner before lastWill spends itself on
 * him. Those who read partner must allow for its being null.
 */
#include "gamecore/combat/skill_kit.h"

// He strikes nobody. As he enters he takes the mightiest of his side as his champion: the `partner` of skill 3.
namespace {
constexpr Aim mightiest = allyBy(ETargetType::Condition_MaxFV);

void encourages(Cast& c, mxHero& ally) {
  c.heal(ally, c.amount(c.hero.getAttack()));
  c.give(ally, Guwu);
  c.playSound(SOUND_RISE);
}
void attack(Cast& c) { c.start().at(10_f).each(encourages).recover().part(3).finish(); }

void protect(Cast& c) {
  const auto shield = [](Cast& c, mxHero& ally) {
    // The debuffs go first, then the shield is laid on.
    c.battle.buffs.removeHeroAllDebuff(ally);
    c.give(ally, ValueShield, c.amount(c.hero.getAttack()));
  };
  c.opening().start().at(15_f).targetEffect().at(29_f).each(shield).sound(SOUND_RISE).each(givesMp<60>);
  c.recover().undim().finish();
}

// What the heal cannot use becomes a shield.
void restore(Cast& c) {
  const auto overflow = [](Cast& c, mxHero& ally) {
    // The spare part is worked out before the heal changes curHp: 900 of 1000 HP and a heal of 300
    // leave 200 for the shield.
    const double amount = c.amount(c.hero.getAttack()), spare = ally.curHp + amount - ally.maxHp;
    c.heal(ally, amount);
    if (spare <= 0) return;
    c.give(ally, ValueShield, spare);
    c.playSound(SOUND_RISE);
  };
  // The champion is served twice, before and after the heal.
  c.part(3).start().at(10_f).each(overflow).recover().part(3).finish();
}

void choose(Cast& c) {
  // If nobody can be picked, partner stays as it was and serve does nothing.
  if (c.repick(mightiest)) c.skill.partner = c.first();
}
// A fallen champion gets half of his HP, if he can spare them.
void serves(Cast& c) {
  mxHero& champion = *c.skill.partner;
  if (!champion.isDie()) return encourages(c, champion);
  // At 51% or less he keeps his HP and the champion stays down.
  if (c.hero.getHpPercent() <= 51) return;
  // Heal before paying, as both lines read curHp: with 600 HP the champion gets 300 and he keeps
  // 300. In the other order the champion would get only 150.
  c.heal(champion, c.hero.curHp * 0.5);
  c.hero.addHp(nullptr, -c.hero.curHp * 0.5);
}
void serve(Cast& c) {
  if (c.skill.partner) c.start().at(14_f).call(serves).recover();
}

bool championLives(Cast& c) {
  const mxHero* champion = c.has(3) ? c.hero.skill(3)->partner : nullptr;
  return champion && !champion->isDie();
}
void lastWill(Cast& c) {
  // The row has no aim, so the target is set here; championLives has already made sure of skill 3
  // and its partner.
  c.targets = {c.hero.skill(3)->partner};
  c.startFallen().each(givesMp<100>).each(getsFor<PhysicMagicDamageUp, 2>).sound(SOUND_RISE).recover().finish();
}

constexpr SkillDef xunyu[] = {
    {.aim = weakestAlly, .act = attack},
    {.aim = mightiest, .act = protect},
    {.aim = mightiest, .act = restore},
    {.trigger = Trigger::InitShow, .sequence = ANIMATION_SEQUENCE_WIN, .act = choose, .part = serve},
    {.trigger = Trigger::DeathAttack, .once = true, .when = championLives, .act = lastWill},
};
constexpr Unit units[] = {{1010, xunyu}};
}  // namespace

UnitRows xunyuUnits() { return units; }
