#include "gamecore/combat/skill_kit.h"

// Every fifth of his HP that he has lost makes him stronger, and his attack does double to those who tremble.
namespace {
constexpr SkillDef byWounds{.trigger = Trigger::InitShow, .terms = perLostHp<20>, .act = showsIcon};
Terms ofAttack(const Skill& s, const mxHero& target) {
  return (s.record * (target.is(Zhanli) ? 2 : 1)).raised(s.of(3, target));
}
constexpr int AGAIN = 1;  // the big skill follows itself, on a field that is still dim

// ---- On horseback ----

// Once more after a kill, or by luck with his last passive.
Terms ofCharge(const Skill& s, const mxHero& target) {
  return s.record.raised(s.of(3, target)).raised(s.of(4, target));
}
void chargesAgain(Cast& c) {
  if (c.killed) return void(c.chain(1, nullptr, AGAIN));
  if (c.has(4) && c.chance(500) && c.chain(1, nullptr, AGAIN)) c.iconOf(4);
}
void greatCharge(Cast& c) {
  if (c.argument == AGAIN)
    c.melee(32_f);
  else
    c.opening().melee(32_f).call(chargesAgain);
  c.then(0.1_s).undim().finish();
}

Terms withNormalAttack(const Skill& s, const mxHero& target) {
  const Terms wounds = s.of(3, target);
  const Skill* attack = s.hero.skill(0);
  return s.record.raised(attack ? attack->record.raised(wounds) : Terms{}).raised(wounds);
}
void twoCharges(Cast& c) {
  const Strike reward = [](Hit& h) {
    if (h.killed) h.cast.hero.addMp(10);
  };
  c.melee(14_f, reward).withoutIcon().melee(14_f, reward).finish();
}

constexpr SkillDef mateng[] = {
    {.aim = front, .riseAfter = 0.4_s, .terms = ofAttack, .act = melee<14_f>},
    {.aim = front, .terms = ofCharge, .act = greatCharge},
    {.aim = front,
     .sequence = ANIMATION_SEQUENCE_PHYATTACK,
     .riseAfter = 0.4_s,
     .terms = withNormalAttack,
     .act = twoCharges},
    byWounds,
    {},
};

// ---- Awakened: with the bow ----

void shoot(Cast& c) { c.shoot(33_f, {against<Zhanli, gives<Hunluan>>}).retreat().finishInAir(); }

// From one to the next for as long as he kills.
void rampage(Cast& c) {
  const Act goOn = [](Cast& c) {
    if (c.killed)
      c.chain(1, nullptr, AGAIN);
    else if (c.has(4))
      c.give(Baonu);
  };
  const bool again = c.argument == AGAIN;
  if (!again) c.opening().call([](Cast& c) { c.effect(c.hero, c.skill.row.riseEffectId); }).start("skill1_1").at(25_f);
  c.charge()
      .call(showsSecondEffect)
      .start("skill1_2")
      .at(25_f)
      .hit(again ? gives<Zhanli> : nullptr)
      .recover()
      .call(goOn);
  c.then(0.1_s).retreat().call([](Cast& c) { c.effect(c.hero, c.skill.row.targetEffectId); });
  c.start("skill1_3").at(25_f).undim().finish();
}

void aimedShot(Cast& c) {
  c.shoot(33_f, {gives<Zhanli>}).retreat().finishInAir([](Cast& c) {
    if (!c.killed) c.give(Baonu);
    return onKill<0>(c);
  });
}

constexpr SkillDef mateng1[] = {
    {.aim = front, .terms = ofAttack, .act = shoot},
    {.aim = front, .rises = false, .raisedBy = 4, .act = rampage},
    {.aim = front, .sequence = ANIMATION_SEQUENCE_PHYATTACK, .raisedBy = 3, .act = aimedShot},
    byWounds,
    {},
};
constexpr Unit units[] = {{4101, mateng, {90, 300, 80}}, {41011, mateng1, {0, 200}}};
}  // namespace

UnitRows matengUnits() { return units; }
