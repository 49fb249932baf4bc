#include "gamecore/combat/skill_kit.h"

// Every kill makes him stronger for good and sends him on another raid.
namespace {
// A tenth more for every ten MP that the target has less than fifty.
Terms byLackOfMp(const Skill& s, const mxHero& target) {
  return s.record.raised({std::floor(std::max(50 - target.curMp, 0.0) / 10) * 0.1});
}
void threeStrikes(Cast& c) {
  const Strike weaken = [](Hit& h) { h.give(h.target.is(Xuruo) ? Chenmo : Xuruo); };
  c.opening().charge().start().hits({32_f, 35_f, 41_f}, weaken).recover().undim().retreat().finish(onKill<4>);
}

// Whoever has no MP to lose is stunned; a single point is not worth taking.
void robs(Hit& h) {
  if (h.target.curMp == 0) h.give(Hunmi);
  if (h.target.curMp > 1) steals<40>(h);
}
void raid(Cast& c) { c.melee(14_f, all<gives<Zhanli>, robs>).finish(onKill<4>); }

bool byHealthier(Cast& c) { return c.hero.lastAttacker && c.hero.getHpPercent() < c.hero.lastAttacker->getHpPercent(); }
void recuperate(Cast& c) {
  const Act rob = [](Cast& c) {
    if (c.hero.lastAttacker && c.steal(*c.hero.lastAttacker, 10) > 0) c.playSound(SOUND_RISE);
  };
  c.start().at(12_f).call(healsSelf).at(18_f).call(rob).recover().retreat().finish();
}

void triumph(Cast& c) {
  const Act grow = [](Cast& c) {
    c.hero.addDealt({Scope::Physic, Scope::Magic}, c.terms());
    c.bubble(c.hero, ECombatBubble::PhysicMagicDamageUp);
  };
  c.start().at(11_f).call(grow).sound(SOUND_RISE).recover().retreat().finish(chains<2>);
}

constexpr SkillDef zhangliao[] = {
    {.aim = front, .act = [](Cast& c) { c.melee(13_f, gives<Zhanli, 500>).finish(onKill<4>); }},
    {.aim = front, .spread = true, .terms = byLackOfMp, .act = threeStrikes},
    {.aim = front, .act = raid},
    {.trigger = Trigger::Beattacked, .when = byHealthier, .act = recuperate},
    {.act = triumph},
};
constexpr Unit units[] = {{1011, zhangliao, {110, 170, 110}}};
}  // namespace

UnitRows zhangliaoUnits() { return units; }
