/*
 * Brace is the hinge: it either hands over to onslaught or adds a pip, MP and a shield. Pips also
 * come by luck from the plain strikes and from the first hit of surge on a cursed target.
 */
#include "gamecore/combat/skill_kit.h"

// He gathers pips. With four of them his big skill is a strike for each; with fewer it shields him.
namespace {
constexpr Strike mayGainPip = byChance<500, gainsPip>;
void attack(Cast& c) { c.part(3).melee(6_f, mayGainPip).finish(); }

// Only what the last strike wins is left of the pips.
void onslaught(Cast& c) {
  c.opening();
  // The steps are only queued here, so the count stands still while the loop runs: four pips queue
  // four strikes. Spending before each strike clears what the one before it won.
  for (int i = 0; i < c.hero.energy.count; ++i) c.call(spendsEnergy).melee(6_f, mayGainPip);
  c.undim().finish();
}
constexpr SkillDef strikePerPip{.aim = front, .act = onslaught};

void brace(Cast& c) {
  const Act shield = [](Cast& c) {
    c.hero.energy.add();
    c.hero.addMp(50);
    c.give(ValueShield, c.amount(c.hero.getAttack()));
  };
  // With three pips he still shields himself, and the pip from that makes the fourth for next
  // time. If the chain is refused, he falls back on the shield too.
  if ((c.hero.energy.count > 3 && c.chain(0, &strikePerPip)) || !c.repick(enemies)) return;
  c.opening().start().at(27_f).call(shield).sound(SOUND_RISE).recover().retreat().undim().finish();
}

void surge(Cast& c) {
  c.part(3).start().at(13_f).targetBomb().sound(SOUND_RISE);
  c.hits({17_f, 27_f, 37_f}, ifFirst<against<Zuzhou, gainsPip>>).recover().finish();
}

void conqueror(Cast& c) { c.start().at(14_f).call(healsSelf).call(takes<Bawang>).sound(SOUND_RISE).recover(); }

void bequeath(Cast& c) {
  const auto bless = [](Cast& c, mxHero& heir) {
    c.heal(heir, c.amount(c.hero.maxHp));
    c.give(heir, Yinghun);
  };
  c.battle.randomTargetList(c.targets);
  std::erase_if(c.targets, [&c](const mxHero* ally) { return ally == &c.hero || !ally->isType(EHeroType::INT); });
  // This must come before resize, which would turn an empty list into one with a null pointer.
  if (c.targets.empty()) return;
  // The list was put in random order before the others were struck out, so the first who is left
  // is a fair draw.
  c.targets.resize(1);
  c.startFallen().each(bless).sound(SOUND_RISE).recover().finish();
}

constexpr SkillDef sunce[] = {
    {.aim = front, .showsEnergy = true, .act = attack},
    {.act = brace},
    {.aim = enemies, .spread = true, .act = surge},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .when = isHpAtMost<50>, .part = conqueror},
    {.aim = allies, .trigger = Trigger::DeathAttack, .once = true, .act = bequeath},
};
constexpr Unit units[] = {{3003, sunce, {100, 0, 100}, {5, "energy_sunce"}}};
}  // namespace

UnitRows sunceUnits() { return units; }
