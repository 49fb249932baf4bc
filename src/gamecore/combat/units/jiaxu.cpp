/*
 * Builds attacks that prepare each other: the waves and the third skill can give Zhanli, which the
 * shot and the third skill turn into Hunluan, and the fourth spreads Hunluan to others. The
 * passive acts on damage from attackers in Hunluan.
 */
#include "gamecore/combat/skill_kit.h"

// Trembling leads to chaos, and chaos spreads.
namespace {
void attack(Cast& c) {
  const Strike confuse = [](Hit& h) {
    if (h.target.is(Xuruo) || h.target.is(Zhanli)) h.give(Hunluan);
  };
  c.part(3).shoot(9_f, {confuse}).finishInAir();
}

void sixWaves(Cast& c) {
  c.opening().start().at(23_f).targetBomb();
  c.hits({29_f, 39_f, 49_f, 59_f, 69_f, 79_f}, all<gives<Zhanli>, against<Hunmi, gives<Hunluan>>>);
  c.recover().undim().finish();
}

// At those who tremble; at all when nobody does.
void intrigue(Cast& c) {
  // Settled once before the script runs, since it decides the kind of shot too; the list itself is
  // narrowed only at 19 frames.
  const bool someTremble = !whoIs(c.targets, Zhanli).empty();
  c.part(3).start().at(19_f);
  if (someTremble) c.call([](Cast& c) { c.targets = whoIs(c.targets, Zhanli); });
  c.launch({someTremble ? against<Zhanli, gives<Hunluan>> : gives<Zhanli>}).recover().finishInAir();
}

// One more for each who is in chaos already.
bool seesChaos(Cast& c) {
  // The row has no aim, so the condition picks the enemies itself, and leaves the number in chaos
  // in count for contagion.
  c.repick(enemies);
  return (c.count = static_cast<int>(whoIs(c.targets, Hunluan).size())) > 0;
}
void contagion(Cast& c) {
  const auto warn = [](Cast& c, mxHero& target) {
    if (!target.is(Hunluan)) c.effect(target, c.skill.row.targetEffectId);
  };
  const auto infect = [](Cast& c, mxHero& target) {
    // The budget falls only for somebody not yet in chaos, because && stops before count--. With
    // two of five in chaos, count is 2 and the first two of the other three are struck.
    if (!target.is(Hunluan) && c.count-- > 0) c.strike(target, gives<Hunluan>);
  };
  c.start().at(12_f).each(warn).at(41_f).each(infect).recover();
}

constexpr Hook jiaxuSkill4{.takes = {.place = 240, .when = byOneIn<Hunluan>, .also = [](const Damage& d) {
                                       answersWith<Hunluan>(d.target, *d.attacker);
                                     }}};
constexpr SkillDef jiaxu[] = {
    {.aim = front, .act = attack},
    {.aim = enemies, .length = 109_f, .spread = true, .act = sixWaves},
    {.aim = enemies, .act = intrigue},
    {.length = 57_f, .when = seesChaos, .part = contagion},
    {.trigger = Trigger::InitShow, .hook = &jiaxuSkill4, .act = showsIcon},
};
constexpr Unit units[] = {{4002, jiaxu}};
}  // namespace

UnitRows jiaxuUnits() { return units; }
