/*
 * The attack and the smaller cure both open with part 3, the heal for the whole side, and then
 * tend the one ally chosen by their aim. The big skill goes without that lead-in.
 */
#include "gamecore/combat/skill_kit.h"

// He strikes nobody. Whom he heals is picked before his lead-in has healed them all.
namespace {
void attack(Cast& c) { c.part(3).start().at(10_f).each(tends).each(givesMp<10>).recover().finish(); }
void greatCure(Cast& c) { c.opening().start().at(29_f).each(tends).each(gets<Qingxing>).recover().undim().finish(); }
void cure(Cast& c) { c.part(3).start().at(18_f).each(tends).each(gets<Qingxing>).recover().finish(); }

void healAll(Cast& c) {
  // The allies are picked at tick 20, when the heal lands, and not when the part begins.
  c.start().at(20_f).call([](Cast& c) { c.repick(allies); }).each(tends).recover();
}

void lastWill(Cast& c) {
  const auto shield = [](Cast& c, mxHero& ally) { c.give(ally, ValueShield, c.amount(c.hero.getAttack())); };
  // This runs on DeathAttack, so it begins with startFallen where the living use start.
  c.startFallen().each(shield).each(givesMp<50>).sound(SOUND_RISE).recover().finish();
}

constexpr SkillDef pangtong[] = {
    {.aim = weakestAlly, .act = attack},
    {.aim = weakestAlly, .act = greatCure},
    {.aim = weakestAlly, .act = cure},
    {.sequence = ANIMATION_SEQUENCE_WIN, .rises = false, .part = healAll},
    {.aim = allies, .trigger = Trigger::DeathAttack, .once = true, .act = lastWill},
};
constexpr Unit units[] = {{2005, pangtong}};
}  // namespace

UnitRows pangtongUnits() { return units; }
