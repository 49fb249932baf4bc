/*
 * Defines unit 1003, who wears down enemy MP and supports allies at a cost to himself. Attack and
 * siphon bring in sacrifice as part 4, in which he loses HP and an ally gains MP. His death sets
 * off legacy once, which raises him and aids the rest of his side.
 */
#include "gamecore/combat/skill_kit.h"

// He hunts the enemy's MP and spends his own life on his side.
namespace {
void attack(Cast& c) {
  const Vec2 target = c.first()->position;
  // Stops 300 short of the target, at its height: for a target at x 900 with the enemy to the
  // right, he runs to 600.
  c.part(4).chargeTo({target.x - towardsEnemy(c.hero.forceType) * 300, target.y});
  c.start().at(10_f).hit(gives<Xuruo, 500>).recover().retreat().finish();
}

// At whoever has the most MP: neither a taunt nor the player's focus turns it aside.
void stratagem(Cast& c) {
  // Needs at least one target, as the end of an empty list must not be dereferenced. Among equals
  // the first wins.
  c.targets = {*std::ranges::max_element(c.targets, {}, &mxHero::curMp)};
  c.opening().start().at(10_f).hit().then(5_f).recover().retreat().undim().finish();
}

void siphon(Cast& c) {
  c.part(4).start().at(9_f).targetEffect().hit(all<steals<20>, against<Xuruo, gives<Chenmo>>>);
  c.recover().retreat().finish();
}

void legacy(Cast& c) {
  const Act rise = [](Cast& c) {
    c.heal(c.hero, c.hero.maxHp, c.skill.row.targetEffectId);
    for (mxHero* ally : c.friends()) {
      // He has had his full HP back already, so he is left out of the gifts.
      if (ally == &c.hero) continue;
      ally->addMp(50);
      tends(c, *ally);
    }
  };
  c.startFallen(c.skill.row.riseEffectId).call(rise).recover().finish();
}

void sacrifice(Cast& c) {
  // Costs a fifth of maximum HP, not of what is left: begun at 60 percent, it takes him to 40.
  const Act bleed = [](Cast& c) { c.hero.addHp(nullptr, -c.hero.maxHp * 0.2, false, {.delay = 0}); };
  c.start().at(10_f).call(bleed).each(tends).each(givesMp<20>).recover();
}

constexpr SkillDef guojia[] = {
    {.aim = front, .act = attack},
    {.aim = enemies, .act = stratagem},
    {.aim = mostMp, .act = siphon},
    {.trigger = Trigger::DeathAttack, .once = true, .act = legacy},
    {.aim = allyBy(ETargetType::Condition_MaxFV),
     .sequence = ANIMATION_SEQUENCE_WIN,
     .when = [](Cast& c) { return c.hero.getHpPercent() > 50; },
     .part = sacrifice},
};
constexpr Unit units[] = {{1003, guojia}};
}  // namespace

UnitRows guojiaUnits() { return units; }
