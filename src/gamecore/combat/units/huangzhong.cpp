#include "gamecore/combat/skill_kit.h"

// His arrows break every shield, and his aim gets better with every shot.
namespace {
double onTheWorseOff(const Skill& s, const mxHero& target) {
  return target.getHpPercent() < s.hero.getHpPercent() ? 200 : 0;
}
bool hasClearView(Cast& c) { return !c.repeat && c.chain(4); }

// Half as much again on those who had a shield at the start: `count` has a bit for the slot of each.
Terms byShield(const Skill& s, const mxHero& target) {
  return s.record.raised({s.count >> target.slot() & 1 ? 0.5 : 0});
}
void volley(Cast& c) {
  c.skill.count = 0;
  for (const mxHero* target : c.targets)
    if (c.battle.buffs.heroHasShield(*target)) c.skill.count |= 1 << target->slot();
  c.opening().shoot(40_f).undim().finishInAir();
}

double onTheMaimed(const Skill&, const mxHero& target) { return target.is(Canfei) ? 400 : 0; }
void snipe(Cast& c) { c.part(3).shoot(26_f, {gives<Suoding>}).finishInAir(); }

void takeAim(Cast& c) {
  const Act sharpen = [](Cast& c) { c.hero.rates[RateSide::Attack][RateKind::Violent][RateScope::Any] += 50; };
  c.start().at(15_f).call(sharpen).call(showsBubble<ECombatBubble::ViolentUp>).sound(SOUND_RISE).recover();
}

// With nobody in his row a stronger skill 2 takes the place of his attack.
bool isUndisturbed(Cast& c) { return c.has(2) && !c.hero.is(Tiaoxin) && !isFaced(c); }
void pose(Cast& c) {
  c.start()
      .at(15_f)
      .call(showsBubble<ECombatBubble::PhysicMagicDamageUp>)
      .sound(SOUND_RISE)
      .recover()
      .finish(chains<2>);
}

constexpr Hook huangzhongSkill3{.deals = weakensByCriticals<20>};
constexpr SkillDef huangzhong[] = {
    {.aim = front,
     .clearsShields = true,
     .violentRate = onTheWorseOff,
     .instead = hasClearView,
     .act = [](Cast& c) { c.part(3).shoot(18_f).finishInAir(); }},
    {.aim = enemies, .terms = byShield, .clearsShields = true, .act = volley},
    {.aim = weakest,
     .arc = true,
     .raisedBy = 4,
     .raisedWhen = forAnother,
     .clearsShields = true,
     .violentRate = onTheMaimed,
     .act = snipe},
    {.hook = &huangzhongSkill3, .sequence = ANIMATION_SEQUENCE_SHOW, .part = takeAim},
    {.sequence = ANIMATION_SEQUENCE_WIN, .when = isUndisturbed, .act = pose},
};
constexpr Unit units[] = {{2011, huangzhong}};
}  // namespace

UnitRows huangzhongUnits() { return units; }
