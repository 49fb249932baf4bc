#include "gamecore/combat/skill_kit.h"

// He taunts whatever he hits, and punishes the weakened.
namespace {
void attack(Cast& c) { c.part(4).melee(7_f, all<gives<Tiaoxin>, against<Xuruo, drains<10>>>).finish(); }

// It taunts and silences also when it does no damage.
void hurl(Cast& c) {
  c.opening().shoot(28_f, {.each = all<gives<Tiaoxin>, against<Xuruo, gives<Chenmo>>>});
  c.undim().retreat().finishInAir();
}

void entrench(Cast& c) {
  c.part(4).start().at(15_f).call(healsSelfByMaxHp).call(takes<RoundShield>).recover().retreat().finish();
}

void rise(Cast& c) {
  c.select(allies);  // for its draws
  c.startFallen().call([](Cast& c) { c.heal(c.hero, c.amount(c.hero.maxHp), NO_EFFECT); }).recover().finish();
}

void steel(Cast& c) {
  c.start().at(20_f).call(takesFor<PhysicMagicDamageUp, 2>).targetEffect().sound(SOUND_RISE).recover();
}

constexpr SkillDef yujin[] = {
    {.aim = front, .riseAfter = 3_f, .act = attack},
    {.aim = mostMp, .spread = true, .act = hurl},
    {.sequence = ANIMATION_SEQUENCE_SKILL3, .act = entrench},
    {.trigger = Trigger::DeathAttack, .once = true, .act = rise},
    {.aim = self, .when = isHpBelow<50>, .part = steel},
};
constexpr Unit units[] = {{1014, yujin, {160}}};
}  // namespace

UnitRows yujinUnits() { return units; }
