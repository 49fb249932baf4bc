/*
 * Defines unit 3010, whose damage and support both lean on DingfengShield. Rows 0 and 1 use
 * whileShielded as their terms, standFirm gives him the shield, and cover gives it to an ally. A
 * fresh debuff sets off defy, which calls on cover in the middle of its run.
 */
#include "gamecore/combat/skill_kit.h"

// He taunts, and strikes half as hard again from behind his shield.
namespace {
// Looks at the shield whenever the terms are asked for: a ratio of 2 becomes 3 with it and stays 2
// without.
Terms whileShielded(const Skill& s, const mxHero&) { return s.record * (s.hero.is(DingfengShield) ? 1.5 : 1); }

void challenge(Cast& c) {
  const Act burst = [](Cast& c) { c.bomb(c.enemySide(), c.first()->position, c.skill.row.targetEffectId); };
  c.opening().charge().start().at(27_f).call(burst).at(41_f).hit(gives<Tiaoxin>).recover().undim().retreat().finish();
}

void standFirm(Cast& c) {
  // A fifth of his full HP, whatever he has left: 200 for a maximum of 1000.
  const Act mend = [](Cast& c) { c.heal(c.hero, c.hero.maxHp * 0.2); };
  c.start().at(11_f).call(takes<DingfengShield>).call(mend).recover().retreat().finish();
}

// firstOfRound is asked only once a debuff of this round is found.
bool isNewlyAfflicted(Cast& c) { return c.battle.buffs.heroHasDebuffThisRound(c.hero) && c.firstOfRound(); }
void defy(Cast& c) {
  c.start().at(17_f).call(takesFor<PhysicDamageUp, 2>).call(chains<4>).sound(SOUND_RISE).recover().retreat().finish();
}

void cover(Cast& c) {
  c.battle.view.skillIcon(c.hero, c.skill.skillId, 1_s);
  c.heal(*c.first(), c.amount(c.hero.maxHp));
  c.give(*c.first(), DingfengShield);
}

constexpr SkillDef dingfeng[] = {
    {.aim = front, .terms = whileShielded, .act = melee<14_f, gives<Tiaoxin>>},
    {.aim = enemyBy(ETargetType::Condition_MaxForce), .terms = whileShielded, .act = challenge},
    {.act = standFirm},
    {.trigger = Trigger::Beattacked,
     .sequence = ANIMATION_SEQUENCE_SHOW,
     .rises = false,
     .when = isNewlyAfflicted,
     .act = defy},
    {.aim = allyBy(ETargetType::Condition_MaxHp), .act = cover},
};
constexpr Unit units[] = {{3010, dingfeng, {130, 200}}};
}  // namespace

UnitRows dingfengUnits() { return units; }
