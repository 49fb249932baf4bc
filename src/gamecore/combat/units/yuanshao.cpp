/*
 * Attack and twoWaves open with part(4), so pride can raise his magic damage before their own hits
 * land. The two skills for his side find their targets differently: command looks for them in its
 * condition, while council starts from all allies and strikes some off.
 */
#include "gamecore/combat/skill_kit.h"

// He commands: most of what he does raises the damage of his side.
namespace {
void attack(Cast& c) { c.part(4).shoot(6_f, {gives<Xuruo, 300>}).finishInAir(); }

// It fills the targets as well as answering, since command's row has no aim. An ally who leads in
// both force and intelligence is listed once and so raised once. The result tells whether anyone
// was found.
bool findsChampions(Cast& c) {
  for (const ETargetType best : {ETargetType::Condition_MaxForce, ETargetType::Condition_MaxIntelligence})
    for (mxHero* ally : c.select(allyBy(best))) addOnce(c.targets, *ally);
  return c.first();
}
void command(Cast& c) {
  const auto glow = [](Cast& c, mxHero& ally) {
    // He misses only the glow; if he is among the targets, the raise at frame 30 is his as well.
    if (&ally != &c.hero) c.effect(ally, c.skill.row.riseEffectId);
  };
  c.opening().each(glow).start().at(30_f).each(getsFor<PhysicMagicDamageUp, 2>).sound(SOUND_RISE);
  c.recover().undim().finish();
}

void twoWaves(Cast& c) {
  c.part(4).start().at(10_f).targetBomb().sound(SOUND_RISE).hits({16_f, 23_f}, gives<Zhanli, 100>).recover().finish();
}

void council(Cast& c) {
  // Done before the cast starts, so only allies of type INT are raised; with none left, each has
  // nobody to visit.
  std::erase_if(c.targets, [](const mxHero* ally) { return !ally->isType(EHeroType::INT); });
  c.start().at(10_f).each(getsFor<MagicDamageUp, 2>).recover().retreat().finish();
}

// Exactly 50 percent still passes.
bool isHale(Cast& c) { return c.hero.getHpPercent() >= 50; }
void pride(Cast& c) { c.start().at(10_f).call(takesFor<MagicDamageUp, 2>).sound(SOUND_RISE).recover(); }

constexpr SkillDef yuanshao[] = {
    {.aim = front, .act = attack},
    {.length = 62_f, .when = findsChampions, .act = command},
    {.aim = enemies, .spread = true, .act = twoWaves},
    {.aim = allies, .trigger = Trigger::InitShow, .sequence = ANIMATION_SEQUENCE_SHOW, .act = council},
    {.sequence = ANIMATION_SEQUENCE_SKILL3, .when = isHale, .part = pride},
};
constexpr Unit units[] = {{4016, yuanshao}};
}  // namespace

UnitRows yuanshaoUnits() { return units; }
