#include "gamecore/combat/skill_kit.h"

// Every tenth of his HP that he has lost makes him stronger.
namespace {
void attack(Cast& c) { c.part(4).shoot(8_f, {gives<Tiaoxin>}).finishInAir(); }

// Wherever a bomb lands, it hits all. Those who were cursed before may catch fire at their first hit.
void burst(Cast& c) {
  for (mxHero* target : c.targets) c.strike(*target, all<ifFirst<ifMarked<gives<Dianran, 500>>>, gives<Zuzhou, 100>>);
}
void fiveBombs(Cast& c) {
  const auto stray = [&c] { return static_cast<float>(c.battle.choices.range(-120, 120)); };
  c.marked = whoIs(c.targets, Zuzhou);
  c.opening().part(4).start().sound(SOUND_RISE);
  for (const Ticks time : {29_f, 36_f, 42_f, 48_f, 59_f})
    c.at(time).launchTo(getFormationCenterPos(c.enemySide()) + Vec2{stray(), stray()}, burst);
  c.recover().undim().finishInAir();
}

void provoke(Cast& c) {
  c.part(4).start().at(10_f).targetEffect().at(15_f).hit(all<gives<Tiaoxin>, steals<20>>).recover().finish();
}

void deathBlow(Cast& c) { c.startFallen().hit(against<Zuzhou, gives<Dianran, 500>>).recover().finish(); }

void showWounds(Cast& c) {
  c.start().at(15_f).call(showsBubble<ECombatBubble::PhysicMagicDamageUp>).sound(SOUND_RISE).recover();
}

constexpr SkillDef huanggai[] = {
    {.aim = front, .arc = true, .raisedBy = 4, .act = attack},
    {.aim = enemies, .spread = true, .arc = true, .raisedBy = 4, .act = fiveBombs},
    {.aim = front, .raisedBy = 4, .act = provoke},
    {.aim = enemies, .trigger = Trigger::DeathAttack, .raisedBy = 4, .act = deathBlow},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .terms = perLostHp<10>, .when = isHpAtMost<90>, .part = showWounds},
};
constexpr Unit units[] = {{3012, huanggai}};
}  // namespace

UnitRows huanggaiUnits() { return units; }
