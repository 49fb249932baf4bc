#include "gamecore/combat/skill_kit.h"

// He lives on rage. Once a round a kill brings three layers of it and another throw.
namespace {
void feedsOnChaos(Hit& h) {
  h.give(Zhanli);
  h.cast.give(Baonu);
}
void attack(Cast& c) { c.part(3).melee(17_f, all<steals<10>, against<Hunluan, feedsOnChaos>>).finish(onKill<4>); }

// Each on a newly picked enemy. Whoever trembles cannot dodge and is thrown into chaos.
void fiveStrikes(Cast& c) {
  c.opening().charge().start();
  for (int k = 0; k < 5; ++k) {
    if (k > 0) c.at(13_f + k * 16_f).call(leaps<25_f>);
    c.at(25_f + k * 16_f).targetEffect().hit(all<against<Zhanli, gives<Hunluan>>, gives<Zhanli, 500>>);
  }
  c.then(13_f).retreat().undim().finish(onKill<4>);
}

// The throw that follows a kill heals him.
void thrown(Hit& h) {
  Cast& c = h.cast;
  c.hero.addMp(20);
  c.playSound(SOUND_RISE);
  if (c.from && h.damage > 0) c.heal(c.hero, c.skill.of(4, c.hero).of(h.damage));
}
void hurl(Cast& c) {
  if (!c.from) c.part(3);
  c.start().at(28_f).sound(SOUND_MALE).launch({.each = thrown}).recover().retreat().finishInAir(onKill<4>);
}

// Wounds feed his rage; at its height he turns it into MP.
bool isRoused(Cast& c) { return c.hero.getHpPercent() <= 50 || c.hero.layers(Baonu) >= 5; }
void rouse(Cast& c) {
  const Act rage = [](Cast& c) {
    if (c.hero.getHpPercent() >= 50) return;
    c.give(Baonu);
    c.giveFor(c.hero, PhysicMagicDamageUp, c.terms(), 1);
    c.playSound(SOUND_RISE);
  };
  const Act vent = [](Cast& c) {
    if (c.hero.layers(Baonu) < 5) return;
    c.hero.decBaonuLayer(2);
    c.hero.addMp(50);
    c.playSound(SOUND_RISE);
  };
  c.start().at(14_f).call(rage).at(25_f).call(vent).recover();
}

bool mayThrowAgain(Cast& c) { return c.has(2) && c.foeCount() > 0 && c.firstOfRound(); }
void triumph(Cast& c) {
  c.start().at(0.5_s).call([](Cast& c) { c.give(Baonu, 3); }).recover().finish(chains<2>);
}

constexpr SkillDef lvbu[] = {
    {.aim = front, .act = attack},
    {.aim = anyEnemy, .spread = true, .cannotMiss = targetIs<Zhanli>, .act = fiveStrikes},
    {.aim = weakest, .clearsShields = true, .act = hurl},
    {.when = isRoused, .part = rouse},
    {.sequence = ANIMATION_SEQUENCE_WIN, .when = mayThrowAgain, .act = triumph},
};
constexpr Unit units[] = {{.id = 4001, .skills = lvbu, .distances = {100, 100}, .worthAlone = 2.4}};
}  // namespace

UnitRows lvbuUnits() { return units; }
