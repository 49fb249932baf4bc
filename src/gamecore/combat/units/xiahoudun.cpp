#include "gamecore/combat/skill_kit.h"

// He taunts, and locks whoever is taunted already. What the weakened and the locked deal him comes back in part.
namespace {
void attack(Cast& c) { c.part(4).melee(19_f, all<against<Tiaoxin, gives<Suoding>>, gives<Tiaoxin>>).finish(); }

// The target loses maximum HP whether or not the blow lands; the first three times they become his.
void tears(Cast& c, mxHero& target) {
  const double points = c.amount(c.hero.getAttack());
  target.reduceBuffMaxHp(points / target.baseMaxHp);
  target.playBehit(c.hitEffectId, true);
  c.bubble(target, ECombatBubble::MaxHpDown);
  c.skill.addHitedTarget(target);
  calcDamage(c, target);
  if (c.skill.count++ >= 3) return;
  c.hero.addBuffMaxHp(points / c.hero.baseMaxHp);
  c.bubble(c.hero, ECombatBubble::MaxHpUp);
}
void devour(Cast& c) { c.opening().charge().start().at(59_f).each(tears).recover().undim().retreat().finish(); }

// Each at a newly picked enemy. The second to tell silences the weakened.
void threeThrows(Cast& c) {
  const Strike mark = [](Hit& h) {
    if (h.cast.count == 2 && h.target.is(Xuruo)) h.give(Chenmo);
    all<gives<Xuruo>, gives<Tiaoxin>>(h);
  };
  c.part(4);
  for (int i = 0; i < 3; ++i)
    c.start().at(7_f).call([](Cast& c) { c.targets = c.select(anyEnemy); }).launch({mark, counts}).recover();
  c.retreat().finishInAir();
}

bool hasMageBeside(Cast& c) {
  return std::ranges::any_of(
      c.friends(), [&c](const mxHero* ally) { return ally != &c.hero && ally->armsType() == EArmsType::Magic; });
}
void guard(Cast& c) { c.start().at(10_f).call(takes<RoundShield>).call(healsSelfByMaxHp).sound(SOUND_RISE).recover(); }

constexpr Hook xiahoudunSkill3{
    .reflects = [](const mxHero& attacker) { return attacker.is(Xuruo) || attacker.is(Suoding); }};
constexpr SkillDef xiahoudun[] = {
    {.aim = front, .riseAfter = 15_f, .act = attack},
    {.aim = enemyBy(ETargetType::Condition_MaxHp), .act = devour},
    {.aim = anyEnemy, .spread = true, .act = threeThrows},
    {.trigger = Trigger::InitShow, .hook = &xiahoudunSkill3, .act = showsIcon},
    {.sequence = ANIMATION_SEQUENCE_WIN, .rises = false, .when = hasMageBeside, .part = guard},
};
constexpr Unit units[] = {{1005, xiahoudun, {140, 200}}};
}  // namespace

UnitRows xiahoudunUnits() { return units; }
