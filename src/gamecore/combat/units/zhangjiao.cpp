/*
 * Attack and smite begin with part(3), the thunder, which comes in when its chance roll fails. The
 * bolt and its second throw share one dark screen: whichever of them ends the sequence has to
 * light it again.
 */
#include "gamecore/combat/skill_kit.h"

// He preys on the weakest. A great bolt that kills is thrown again at all, half as strong.
namespace {
void attack(Cast& c) {
  c.part(3).start().at(13_f).targetEffect().sound(SOUND_RISE).at(16_f).hit(gives<Zhanli, 300>).recover().finish();
}

// False tells the finish that no further cast follows, so it can stand where chain's result would.
bool lightsUp(Cast& c) {
  c.battle.hideDark(c.hero);
  return false;
}
// Terms of 1.2 become 0.6.
Terms halved(const Skill& s, const mxHero&) { return s.record * 0.5; }
constexpr SkillDef atAll{
    .aim = enemies, .terms = halved, .act = [](Cast& c) { c.shoot(36_f).undim().finishInAir(lightsUp); }};
void bolt(Cast& c) {
  // If the chain succeeds, lightsUp is skipped and the dark stays for atAll to clear. Without a
  // kill, or if the chain fails, it is cleared here.
  c.opening().shoot(36_f).finishInAir([](Cast& c) { return (c.killed && c.chain(1, &atAll)) || lightsUp(c); });
}

void smite(Cast& c) {
  c.part(3).start().targetEffect().sound(SOUND_RISE).at(25_f).hit(gives<Zhanli, 500>).recover().finish();
}

void thunder(Cast& c) {
  // The weakest is chosen at frame 37, right before the hit. All targets are struck, but only that
  // one gets Zhanli.
  c.start().at(32_f).targetEffect().sound(SOUND_RISE).at(37_f).call([](Cast& c) { c.marked = {weakestOf(c.targets)}; });
  c.hit(ifMarked<gives<Zhanli>>).recover();
}

constexpr SkillDef zhangjiao[] = {
    {.aim = front, .act = attack},
    {.aim = weakest, .act = bolt},
    {.aim = weakest, .act = smite},
    {.aim = enemies, .when = [](Cast& c) { return !c.chance(500); }, .part = thunder},
    secondLife,
};
constexpr Unit units[] = {{4017, zhangjiao}};
}  // namespace

UnitRows zhangjiaoUnits() { return units; }
