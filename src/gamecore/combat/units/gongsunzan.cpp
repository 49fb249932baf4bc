#include "gamecore/combat/skill_kit.h"

// His arrows strip shields and gather pips, each of which adds a tenth to them, until his big skill spends all.
namespace {
Terms byPips(const Skill& s, const mxHero&) { return s.record * (1 + 0.1 * s.hero.energy.count); }

// With skill 3 the first arrow that hurts a trembling target is worth two pips, and a second one may follow.
Terms ofAttack(const Skill& s, const mxHero& target) { return byPips(s, target).raised(s.of(3, target)); }
void attack(Cast& c) {
  const Flight arrow{all<gainsPip, ifFirst<ifMarked<gainsPip>>>};
  const bool skilled = c.has(3) && !c.repeat;
  if (skilled) c.marked = whoIs(c.targets, Zhanli);
  c.part(4).shoot(18_f, arrow);
  if (skilled && c.chance(300)) c.call(showsIconOf<3>).shoot(18_f, arrow);
  c.finishInAir();
}

Terms bySpentPips(const Skill& s, const mxHero&) { return s.record * (1 + 0.2 * s.count); }
void barrage(Cast& c) {
  c.skill.count = c.hero.energy.count;
  c.opening().call(spendsEnergy).shoot(31_f).undim().finishInAir();
}

// Each at a newly picked enemy. `count`: the second goes where the first went, and does double.
Terms ofTwoArrows(const Skill& s, const mxHero& target) { return byPips(s, target) * (s.count ? 2 : 1); }
void twoArrows(Cast& c) {
  const Act aim = [](Cast& c) {
    c.repick();
    c.skill.count = !addOnce(c.marked, *c.first());
  };
  c.part(4);
  for (int i = 0; i < 2; ++i) c.start().at(18_f).call(aim).launch({gainsPip}).recover();
  c.finishInAir();
}

void scatter(Cast& c) {
  std::erase_if(c.targets, [&c](const mxHero*) { return !c.chance(500); });
  if (c.first()) c.shoot(18_f);
}

constexpr SkillDef gongsunzan[] = {
    {.aim = front, .showsEnergy = true, .terms = ofAttack, .clearsShields = true, .act = attack},
    {.aim = enemies, .terms = bySpentPips, .clearsShields = true, .act = barrage},
    {.aim = anyEnemy,
     .sequence = ANIMATION_SEQUENCE_PHYATTACK,
     .terms = ofTwoArrows,
     .clearsShields = true,
     .act = twoArrows},
    {},
    {.aim = enemies, .sequence = ANIMATION_SEQUENCE_PHYATTACK, .terms = byPips, .clearsShields = true, .part = scatter},
};
constexpr Unit units[] = {{4013, gongsunzan, {}, {8, "energy_congyi"}}};
}  // namespace

UnitRows gongsunzanUnits() { return units; }
