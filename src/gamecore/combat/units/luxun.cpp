/*
 * Builds three attacks that pay off against Zuzhou, a rise from death and a passive for low HP.
 * Below half HP the first and third attacks give Zuzhou themselves, if he owns skill 4, and the
 * third attack and the big skill set Dianran on whoever has it.
 */
#include "gamecore/combat/skill_kit.h"

// He burns the cursed. Wounded, he strikes harder and curses; fallen, he rises once.
namespace {
void cursesWhenWounded(Hit& h) {
  if (h.cast.has(4) && h.cast.hero.getHpPercent() < 50) h.give(Zuzhou);
}

// Whoever is less wise than he takes two volleys, and both weaken.
void attack(Cast& c) {
  c.part(4);
  // On equal INT the target takes one volley.
  if (c.first()->attr(EAttrType::INT) < c.hero.attr(EAttrType::INT)) {
    const Flight weakening{all<cursesWhenWounded, gives<Xuruo>>};
    c.shoot(12_f, weakening).shoot(12_f, weakening);
  } else {
    c.shoot(12_f, {cursesWhenWounded});
  }
  c.finishInAir();
}

// Once for each; a single point of MP is not worth taking.
void kindles(Hit& h) {
  // A cursed target hit at 37 frames is entered here and loses MP once; for it the hits at 49 and
  // 60 return at once.
  if (!addOnce(h.cast.marked, h.target)) return;
  if (h.target.curMp > 1) steals<3>(h);
  h.give(Dianran);
}
void wildfire(Cast& c) {
  const Strike strike = against<Zuzhou, kindles>;
  c.opening().chargeTo(getFormationCenterFrontPos(c.enemySide(), 200)).start().sound(SOUND_RISE);
  for (const Ticks time : {37_f, 49_f}) c.at(time).hit(strike).then(5_f).sound(SOUND_RISE);
  c.at(60_f).hit(strike).recover().retreat().undim().finish();
}

void ignite(Cast& c) {
  // Dianran is tested first, so a curse laid by this hit cannot light the target at once.
  c.part(4).start().at(31_f).targetEffect().at(36_f).hit(all<against<Zuzhou, gives<Dianran>>, cursesWhenWounded>);
  c.recover().then(10_f).retreat().finish();
}

void fromTheAshes(Cast& c) {
  const Act rise = [](Cast& c) {
    c.heal(c.hero, c.hero.maxHp * 0.5);
    c.hero.addMp(100);
    c.hero.addDealt({Scope::Magic}, c.terms());
    c.bubble(c.hero, ECombatBubble::MagicDamageUp);
  };
  c.startFallen().call(rise).recover().retreat().finish();
}

// At exactly 50 percent the bonus holds, while cursesWhenWounded needs less than 50.
Terms whileWounded(const Skill& s, const mxHero&) { return s.hero.getHpPercent() <= 50 ? s.record : Terms{}; }
void defy(Cast& c) {
  // Only shows the bonus; the strength itself comes from whileWounded in the row.
  c.start().at(11_f).call(showsBubble<ECombatBubble::PhysicMagicDamageUp>).sound(SOUND_RISE).recover();
}

constexpr SkillDef luxun[] = {
    {.aim = front, .raisedBy = 4, .act = attack},
    {.aim = enemies, .length = 2.5_s, .spread = true, .act = wildfire},
    {.aim = front, .raisedBy = 4, .act = ignite},
    {.trigger = Trigger::DeathAttack, .once = true, .act = fromTheAshes},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .terms = whileWounded, .when = isHpAtMost<50>, .part = defy},
};
constexpr Unit units[] = {{3006, luxun}};
}  // namespace

UnitRows luxunUnits() { return units; }
