/*
 * Lets one kill lead to another attack. The normal attack, rampage and the third skill all finish
 * with onKill<3>, which leads to triumph; triumph strengthens him and chains skill 2, the blow at
 * the weakest. That blow may kill and ask for triumph again, but firstOfRound lets it through just
 * once a round.
 */
#include "gamecore/combat/skill_kit.h"

// Once a round a kill makes him stronger and sends him after the weakest.
namespace {
void rampage(Cast& c) {
  const Act burst = [](Cast& c) {
    const Vec2 edge = getFormationCenterFrontPos(c.enemySide());
    c.bomb(c.enemySide(), {edge.x, edge.y + 70}, c.skill.row.targetEffectId);
  };
  c.opening().chargeTo(getFormationCenterPos(c.enemySide(), 195)).start().at(30_f).call(burst).sound(SOUND_RISE);
  // The heal is measured by the damage dealt, so it has to follow the hit.
  c.at(39_f).hit().recover().retreat().undim().call(healsByDealt<40>).finish(onKill<3>);
}

void triumph(Cast& c) {
  c.start().at(12_f).call(takesFor<PhysicDamageUp, 2>).sound(SOUND_RISE).recover().retreat().finish(chains<2>);
}

void harden(Cast& c) { c.start().at(18_f).call(takesFor<PhysicMagicDefendUp, 1>).sound(SOUND_RISE).recover().finish(); }

constexpr SkillDef weiyan[] = {
    {.aim = front, .act = [](Cast& c) { c.melee(7_f, gives<Tiaoxin>).finish(onKill<3>); }},
    {.aim = enemies, .act = rampage},
    {.aim = weakest, .act = [](Cast& c) { c.melee(11_f, against<Suoding, gives<Canfei>>).finish(onKill<3>); }},
    {.when = [](Cast& c) { return c.firstOfRound(); }, .act = triumph},
    {.trigger = Trigger::Beattacked, .sequence = ANIMATION_SEQUENCE_SHOW, .act = harden},
};
constexpr Unit units[] = {{2012, weiyan, {150, 0, 180}}};
}  // namespace

UnitRows weiyanUnits() { return units; }
