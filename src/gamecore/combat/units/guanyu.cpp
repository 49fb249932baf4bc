/*
 * Runs unit 2002 on pips: crescent and flood gain them from targets that survive, and both end by
 * trying stance, which spends them for Wusheng. Attack gives Canfei to those in Suoding, and flood
 * is certain to be critical against Canfei. Critical hits bring MP through reward once skill 3 is
 * there.
 */
#include "gamecore/combat/skill_kit.h"

// He maims the locked and punishes the maimed. Three enemies that outlive his great blows make him a saint of war.
namespace {
constexpr Aim thinnest = enemyBy(ETargetType::Condition_MinPhyDefend);

// For a critical hit.
void reward(Cast& c) {
  if (!c.has(3)) return;
  c.hero.addMp(20);
  c.playSound(SOUND_RISE);
}
void pipIfAlive(Hit& h) {
  if (!h.target.isDie()) gainsPip(h);
}

void ascend(Cast& c) {
  constexpr int halo = 20020030;
  c.effect(c.hero, halo);
  c.start().at(12_f).call(spendsEnergy).call(takes<Wusheng>).sound(SOUND_RISE).recover().retreat().finish();
}
// Kept outside the table and started by ascends, so it can only follow another skill.
constexpr SkillDef stance{.sequence = ANIMATION_SEQUENCE_SKILL3, .rises = false, .when = hasFullEnergy, .act = ascend};
bool ascends(Cast& c) { return c.chain(0, &stance); }

void rewardsRun(Cast& c) {
  // Pays once for the whole run, however many hits were critical, while crescent pays for each
  // critical hit.
  if (c.violent) reward(c);
}
void attack(Cast& c) {
  // Against a target in Canfei flood takes the place of the blow. A repeated attack skips this and
  // strikes plainly.
  if (!c.repeat && c.has(2) && c.has(4) && c.first()->is(Canfei)) return void(c.chain(2));
  c.melee(7_f, against<Suoding, gives<Canfei>>).call(rewardsRun).finish();
}

void crescent(Cast& c) {
  const Strike struck = [](Hit& h) {
    all<flinches, pipIfAlive, leeches<20>>(h);
    if (h.violent) reward(h.cast);
  };
  c.opening().start().at(38_f).launch({struck}).undim().recover().retreat().undim().finishInAir(ascends);
}

void flood(Cast& c) {
  c.melee(22_f, all<with<4, pipIfAlive>, leeches<20, NO_EFFECT>>).call(rewardsRun).finish(ascends);
}

constexpr Hook guanyuSkill3{.deals = weakensByCriticals<30>};
constexpr SkillDef guanyu[] = {
    {.aim = front, .showsEnergy = true, .act = attack},
    {.aim = thinnest, .lifts = false, .act = crescent},
    {.aim = thinnest, .raisedBy = 4, .raisedWhen = forAnother, .mustViolent = targetIs<Canfei>, .act = flood},
    {.hook = &guanyuSkill3},
    marker,
};
constexpr Unit units[] = {{2002, guanyu, {130, 0, 140}, {3, "energy_wuhun"}}};
}  // namespace

UnitRows guanyuUnits() { return units; }
