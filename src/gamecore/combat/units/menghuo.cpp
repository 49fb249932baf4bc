#include "gamecore/combat/skill_kit.h"

// He taunts and locks; a fighter who is locked hurts him less and is struck back.
namespace {
void sweep(Cast& c) {
  c.opening().chargeTo(getFormationCenterPos(c.enemySide(), 195)).start().at(41_f).sound(SOUND_STOMP);
  c.at(53_f).hit(gives<Suoding, 300>).recover().retreat().undim().finish();
}

void recuperate(Cast& c) { c.part(4).start().at(21_f).call(healsSelf).recover().retreat().finish(); }

// Each answer counts twice against the limit of a round, so he gives three.
bool byLockedFighter(Cast& c) {
  const mxHero* attacker = c.attacker();
  return attacker && attacker->isPhysicHero() && attacker->is(Suoding) && !c.skill.isBeattackMaxLimit();
}
void strikeBack(Cast& c) { c.start().at(13_f).call(turnsOnAttacker).hit().recover().finish(); }

void challenge(Cast& c) { c.start().at(20_f).hit(all<gives<Tiaoxin>, gives<Suoding, 300>>).recover(); }

constexpr Hook menghuoSkill3{.takes = {.place = 190,
                                       .when = [](const Damage& d) { return d.isPhysic() && byOneIn<Suoding>(d); },
                                       .leaves = share<75>,
                                       .bubble = false}};
constexpr SkillDef menghuo[] = {
    {.aim = front, .act = [](Cast& c) { c.part(4).melee(12_f, gives<Tiaoxin>).finish(); }},
    {.aim = enemies, .act = sweep},
    {.aim = self, .act = recuperate},
    {.trigger = Trigger::Beattacked, .hook = &menghuoSkill3, .when = byLockedFighter, .act = strikeBack},
    {.aim = enemies, .once = true, .part = challenge},
};
constexpr Unit units[] = {{2010, menghuo, {100, 0, 0, 0, 100}}};
}  // namespace

UnitRows menghuoUnits() { return units; }
