/*
 * Defines unit 2019, whose three attacks all end in onCritical, which chains to exult for MP after
 * a critical hit. Attack and slash share maim, which turns Suoding into a reason for Canfei.
 * Canfei in turn raises the attack and its critical rate when skill 4 is there.
 */
#include "gamecore/combat/skill_kit.h"

// She lives on critical hits: they weaken, and bring her MP.
namespace {
constexpr Strike maim = against<Suoding, gives<Canfei>>;
bool onCritical(Cast& c) { return c.violent && c.chain(3); }

// Both conditions are needed for the 300; otherwise nothing is added.
double onTheMaimed(const Skill& s, const mxHero& target) { return s.hero.skill(4) && target.is(Canfei) ? 300 : 0; }

// Critical for certain at the back of a row whose front still stands.
bool isCovered(const Skill&, const mxHero& target) {
  // Six slots back is the front of the same row: slot 7 looks at slot 1.
  const mxHero* first = getHeroByIndex(target.battle, target.forceType, target.slot() - 6);
  // An empty or fallen front gives no certainty, and the null test must come first.
  return first && !first->isDie();
}
void cleave(Cast& c) { c.opening().charge().start().at(33_f).hit().recover().undim().retreat().finish(onCritical); }

void slash(Cast& c) {
  c.charge().start().at(11_f).targetEffect().at(14_f).hit(maim).recover().retreat().finish(onCritical);
}

void exult(Cast& c) { c.start().at(14_f).call(gainsMp<20>).sound(SOUND_RISE).recover().finish(); }

constexpr Hook guanfengSkill3{.deals = weakensByCriticals<10>};
constexpr SkillDef guanfeng[] = {
    {.aim = front,
     .raisedBy = 4,
     .raisedWhen = targetIs<Canfei>,
     .violentRate = onTheMaimed,
     .act = [](Cast& c) { c.melee(7_f, maim).finish(onCritical); }},
    {.aim = frontRow, .mustViolent = isCovered, .act = cleave},
    {.aim = front, .act = slash},
    {.hook = &guanfengSkill3, .sequence = ANIMATION_SEQUENCE_SKILL4, .act = exult},
    {},
};
constexpr Unit units[] = {{2019, guanfeng, {100, 150, 130}}};
}  // namespace

UnitRows guanfengUnits() { return units; }
