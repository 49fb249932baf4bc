/*
 * Fire goes with Suoding and wind with Zuzhou, and the acts read these two states on the targets
 * to decide what else to give. Several acts note a state first and use it in later hits through
 * `count` or `marked`, so the order of the steps matters.
 */
#include "gamecore/combat/skill_kit.h"

// He locks with fire and curses with wind, and never leaves his place.
namespace {
void attack(Cast& c) {
  const bool fire = c.chance(500);
  // The table entry names no aim, so the targets are chosen here; with nobody to pick, the act
  // ends before anything has started.
  if (!c.repick(front)) return;
  const auto& row = c.skill.row;
  const int rise = fire ? row.riseEffectId : row.riseAttackEffectId,
            burst = fire ? row.targetEffectId : row.flyEffectId;
  // One roll decides the effects and, further down, the status given, so what is seen matches what
  // is done.
  c.hitEffectId = fire ? 1001 : 1002;
  c.part(3).call([rise](Cast& c) { c.effect(c.hero, rise); }).start();
  c.at(24_f).call([burst](Cast& c) { c.bomb(c.enemySide(), getFormationCenterPos(c.enemySide()), burst); });
  c.sound(SOUND_RISE).hits({37_f, 49_f}, fire ? gives<Suoding, 300> : gives<Zuzhou, 300>).recover().finish();
}

void inferno(Cast& c) {
  // This runs after the last hit: a lock given earlier would count for the Suoding test of the
  // four hits. Targets that were not struck stay unlocked.
  const Act lockStruck = [](Cast& c) {
    for (mxHero* target : c.targets)
      if (contains(c.struck, *target)) c.give(*target, Suoding);
  };
  c.opening().start().at(29_f).targetBomb().sound(SOUND_BOMB);
  c.hits({35_f, 45_f, 55_f, 65_f}, all<against<Suoding, gives<Canfei>>, against<Zuzhou, gives<Dianran>>>);
  c.recover().undim().call(lockStruck).finish();
}

// The lock and the curse that the enemy before him has at the start spread to all others.
enum Spreading { Lock = 1, Curse = 2 };
void spreads(Hit& h) {
  Cast& c = h.cast;
  c.effect(h.target, c.skill.row.targetEffectId);
  // The enemy whose state is being spread is only shown the effect.
  if (contains(c.marked, h.target)) return;
  if (c.count & Lock) h.give(Suoding);
  if (c.count & Curse) h.give(Zuzhou);
}
void eastWind(Cast& c) {
  c.marked = c.select(front);
  // Locked but not cursed gives 1, both give 3, neither gives 0. The state is read before the
  // shot, so the hits cannot alter it.
  for (const mxHero* first : c.marked) c.count = (first->is(Suoding) ? Lock : 0) | (first->is(Zuzhou) ? Curse : 0);
  c.part(3).shoot(15_f, {spreads}).finishInAir();
}

// Each blast may stun while his side is the greater, and otherwise lock.
void threeBlasts(Cast& c) {
  // Taken anew before each blast, as the numbers may change in between. Four friends against three
  // foes give 1 and so Hunmi; equal sides give 0 and so Suoding.
  const Act compare = [](Cast& c) { c.count = c.friendCount() - c.foeCount(); };
  const Strike daze = [](Hit& h) {
    if (h.chance(50)) h.give(h.cast.count > 0 ? Hunmi : Suoding);
  };
  c.start().at(20_f).targetBomb();
  for (const Ticks time : {32_f, 40_f, 48_f}) c.at(time).call(compare).hit(daze);
  c.recover();
}

void rise(Cast& c) {
  c.startFallen().call(turnsOnAttacker).each(gets<Hunmi>).targetEffect().call(healsSelf).call(takes<ImmuneAll>);
  c.recover().finish();
}

constexpr SkillDef zhugeliang[] = {
    {.length = 74_f, .rises = false, .spread = true, .act = attack},
    {.aim = enemies, .length = 84_f, .spread = true, .act = inferno},
    {.aim = enemies, .sequence = ANIMATION_SEQUENCE_SKILL3, .act = eastWind},
    {.aim = enemies, .sequence = ANIMATION_SEQUENCE_SKILL2, .length = 60_f, .spread = true, .part = threeBlasts},
    {.trigger = Trigger::DeathAttack, .once = true, .act = rise},
};
constexpr Unit units[] = {{2009, zhugeliang}};
}  // namespace

UnitRows zhugeliangUnits() { return units; }
