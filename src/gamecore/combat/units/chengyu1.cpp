#include "gamecore/combat/skill_kit.h"

// Every lock ties a knot in his net; with four of them he draws it.
namespace {
constexpr Strike lock = all<gives<Suoding>, with<3, gainsPip>>;

bool drawsNet(Cast& c) {
  if (c.repeat || !c.hero.energy.full() || !c.has(3) || !c.chain(2)) return false;
  c.hero.energy.clear();
  return true;
}

void attack(Cast& c) {
  const Strike mayLock = [](Hit& h) {
    if (h.chance(300)) lock(h);
  };
  c.start().at(29_f).hit(mayLock).recover().retreat().finish(drawsNet);
}

// Two of them, as they come, are locked and lose MP.
void castNet(Cast& c) {
  c.battle.randomTargetList(c.targets);
  c.marked = c.targets;
  if (c.marked.size() > 2) c.marked.resize(2);
  c.opening().start().targetBomb().sound(SOUND_RISE).at(50_f).hit(ifMarked<all<lock, drains<15>>>);
  c.recover().retreat().undim().finish(drawsNet);
}

void drawNet(Cast& c) {
  c.start().targetEffect().at(24_f).hit(against<Suoding, all<gives<Canfei>, drains<30>>>).recover().retreat().finish();
}

constexpr Hook chengyu1Skill4{
    .takes = {.place = 350, .when = byOneIn<Suoding>, .also = [](const Damage& d) { d.target.energy.add(); }}};
constexpr SkillDef chengyu1[] = {
    {.aim = front, .act = attack}, {.aim = enemies, .act = castNet}, {.aim = mostMp, .startles = false, .act = drawNet},
    {.showsEnergy = true},         {.hook = &chengyu1Skill4},
};
constexpr Unit units[] = {{10181, chengyu1, {}, {4, "energy_chengyu1"}}};
}  // namespace

UnitRows chengyu1Units() { return units; }
