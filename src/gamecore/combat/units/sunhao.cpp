#include "gamecore/combat/skill_kit.h"

// A tyrant: the higher his fury, the likelier he turns on his own men. From three points on he rages, and a skill that
// begins so rages to its end: its `count`.
namespace {
struct Sunhao {
  DamageStore store{0, 1};
};
DamageStore& storeOf(const mxHero& hero) { return hero.own<Sunhao>().store; }

int furyOf(const Cast& c) { return c.hero.energySunhao.baoli; }
void takeMood(Cast& c) { c.skill.count = furyOf(c) >= 3; }
bool rages(const Skill& s, const mxHero&) { return s.count; }

void torments(Hit& h) {
  Cast& c = h.cast;
  if (!c.has(4)) return;
  if (c.skill.count) return h.give(Zhanli);
  c.give(ValueShield, h.damage * 0.2);
  h.give(Zuzhou);
}

bool findsVictim(Cast& c) {
  const bool ownMan = c.chance(furyOf(c) * 200) && c.friendCount() > 1 && !c.repeat;
  return c.repick(ownMan ? allyBy(ETargetType::Random_1_EXCLUDESELF) : front);
}
void feedsFury(Hit& h) { h.cast.hero.energySunhao.add(h.target.forceType == h.cast.hero.forceType ? -1 : 1); }
// He falls on his own men from behind.
void attack(Cast& c) {
  const mxHero& victim = *c.first();
  const bool ownMan = victim.forceType == c.hero.forceType;
  const Vec2 before = victim.getBeattackPosition(c.hero, 0), behind = victim.position * 2 - before;
  takeMood(c);
  c.start().chargeTo(ownMan ? behind : before, 16_f).at(43_f).hit(all<feedsFury, torments>).recover().retreat();
  c.finish(ownMan ? onKill<3> : nullptr);
}

// What he did to his own side is added to every hit.
Terms withStore(const Skill& s, const mxHero& target) {
  return (s.count ? s.record.raised(s.of(4, target)) : s.record) + Terms{0, storeOf(s.hero).value};
}
void swingsMood(Hit& h) {
  h.cast.hero.energySunhao.add(h.cast.skill.count ? -1 : 1);
  if (!h.cast.skill.count) h.cast.hero.addMp(20);
}
void rampage(Cast& c) {
  takeMood(c);
  c.opening().start().charge(0.5_s).hits({43_f, 56_f, 86_f}, all<swingsMood, torments>).recover().retreat().undim();
  c.call([](Cast& c) { storeOf(c.hero).value = 0; }).finish();
}

void feeds(Hit& h) {
  Cast& c = h.cast;
  if (c.skill.count)
    c.heal(c.hero, h.damage * 0.2 * (5 - furyOf(c)), NO_EFFECT);
  else if (h.target.curMp > 1)
    c.steal(h.target, 3 * furyOf(c));
}
void threeStrikes(Cast& c) {
  takeMood(c);
  c.charge().start().hits({39_f, 49_f, 59_f}, all<torments, feeds>).recover().retreat().finish();
}

// As he enters it opens his store; later it raises the man whom he has slain.
void remorse(Cast& c) {
  if (c.from) {
    c.targets = c.from->targets;
    return healsTargets(c);
  }
  showsIcon(c);
  storeOf(c.hero) = {.max = c.hero.attr(EAttrType::PhysicAttack) * 3};
  c.hero.bar = &storeOf(c.hero);
}
void remembers(Skill& s, mxHero& target, double damage) {
  if (target.forceType == s.hero.forceType) storeOf(s.hero).add(damage * 2);
}

constexpr Hook fury{.attacked = [](Skill& s) { s.hero.energySunhao.add(); }};
constexpr Hook sunhaoSkill3{.hits = remembers};
constexpr SkillDef sunhao[] = {
    {.hook = &fury,
     .raisedBy = 4,
     .raisedWhen = rages,
     .init = [](Skill& s) { s.hero.energySunhao.visible = true; },
     .when = findsVictim,
     .act = attack},
    {.aim = front, .spread = true, .terms = withStore, .mustViolent = rages, .act = rampage},
    {.aim = front, .spread = true, .raisedBy = 4, .raisedWhen = rages, .act = threeStrikes},
    {.trigger = Trigger::InitShow, .hook = &sunhaoSkill3, .act = remorse},
    {},
};
constexpr Unit units[] = {{3021, sunhao, {250, 200, 180}}};
}  // namespace

UnitRows sunhaoUnits() { return units; }
