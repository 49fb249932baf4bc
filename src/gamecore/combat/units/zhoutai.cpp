/*
 * Taunting blows, a shield and a growing maximum HP work together here: the shield is reckoned
 * from `maxHp` when its step runs, so growth gained before it makes it larger. The death act is
 * marked `once`.
 */
#include "gamecore/combat/skill_kit.h"

// He draws the blows. His first five turns raise his maximum HP, and he gets up once, stunned.
namespace {
void attack(Cast& c) { c.melee(6_f, gives<Tiaoxin>).part(3).finish(); }

void roar(Cast& c) {
  c.opening().chargeTo(getFormationCenterFrontPos(c.hero.forceType)).call(showsSecondEffect).start().sound(SOUND_RISE);
  c.at(28_f)
      .sound(SOUND_MALE)
      .at(55_f)
      .hit(all<gives<Xuruo, 300>, gives<Tiaoxin>>)
      .recover()
      .retreat()
      .undim()
      .finish();
}

void ward(Cast& c) {
  const Act shield = [](Cast& c) { c.give(ValueShield, c.amount(c.hero.maxHp)); };
  c.start().at(15_f).call(shield).call(gainsMp<30>).sound(SOUND_RISE).recover().retreat().part(3).finish();
}

// It ends with `recover` and has no `finish`, since the table enters it as a `.part` and not as an
// `.act`.
void scar(Cast& c) { c.start().at(25_f).call(growsMaxHp).sound(SOUND_RISE).recover(); }

void getUp(Cast& c) { c.startFallen().call(healsSelfByMaxHp).call(takes<Hunmi>).sound(SOUND_RISE).recover().finish(); }

// The test for `scar` counts as it asks: from 0, the first five evaluations give 1 to 5 and pass,
// the sixth gives 6 and fails. Evaluating it anywhere else would use up a turn.
constexpr SkillDef zhoutai[] = {
    {.aim = front, .riseAfter = 5_f, .act = attack},
    {.aim = enemies, .length = 80_f, .act = roar},
    {.sequence = ANIMATION_SEQUENCE_SKILL3, .act = ward},
    {.sequence = ANIMATION_SEQUENCE_SHOW,
     .rises = false,
     .when = [](Cast& c) { return ++c.skill.count <= 5; },
     .part = scar},
    {.trigger = Trigger::DeathAttack, .once = true, .act = getUp},
};
constexpr Unit units[] = {{3016, zhoutai, {100}}};
}  // namespace

UnitRows zhoutaiUnits() { return units; }
