#include "gamecore/combat/skill_kit.h"

// He curses and sets the cursed on fire. Five pips set off his big skill; short of them he falls upon the cursed.
namespace {
bool followsUp(Cast& c) {
  if (!c.hero.energy.full() || !c.chain(1)) return c.chain(4);
  c.hero.energy.clear();
  return true;
}

void attack(Cast& c) {
  const Act burst = [](Cast& c) {
    for (mxHero* target : c.targets) c.strike(*target, gainsPip);
  };
  c.start().at(9_f).launchTo(c.first()->fixPosition, burst).recover().finishInAir(followsUp);
}

void inferno(Cast& c) {
  c.opening().start().targetBomb().sound(SOUND_RISE).hits({40_f, 47_f, 53_f, 62_f}, against<Zuzhou, gives<Dianran>>);
  c.recover().retreat().undim().finish([](Cast& c) { return c.source.index == 0 && c.chain(4); });
}

// A lone enemy takes both strikes and catches fire. Of two, one who burns sets the other on fire.
void twoDashes(Cast& c) {
  const Heroes burning = whoIs(c.targets, Dianran);
  for (mxHero* target : c.targets)
    if (c.targets.size() == 1 || (!burning.empty() && !target->is(Dianran))) c.marked.push_back(target);
  for (mxHero* target : {c.targets.front(), c.targets.back()}) {
    c.chargeTo(target->getBeattackPosition(c.hero, c.skill.index)).start().at(14_f);
    c.call([target](Cast& c) { c.strike(*target, all<gives<Zuzhou>, ifMarked<gives<Dianran>>>); }).recover();
  }
  c.retreat().finish(followsUp);
}

void curseAttacker(Cast& c) {
  c.start().at(12_f).call(gainsEnergy).call(turnsOnAttacker).each(gets<Zuzhou>);
  c.sound(SOUND_RISE).recover().retreat().finish();
}

// One of the cursed takes a strike for each of them.
bool seesCursed(Cast& c) { return !(c.targets = whoIs(c.foes(), Zuzhou)).empty(); }
void pursue(Cast& c) {
  const int times = static_cast<int>(c.targets.size());
  c.battle.randomTargetList(c.targets);
  c.targets.resize(1);
  for (int k = 0; k < times; ++k) c.then(k ? 5_f : 0).start().at(16_f).hit(gives<Dianran, 100>);
  c.recover(11_f + times * 5_f).retreat().finish();
}

double hardlyByCriticals(const Damage& d) {
  return d.isPhysic() && d.violent ? share<10>(d) : d.asked->terms(d.target).lessen(d.value, d.sections);
}
constexpr Hook zhouyuSkill3{.takes = {.place = 180, .leaves = hardlyByCriticals}};
constexpr SkillDef zhouyu[] = {
    {.aim = front, .showsEnergy = true, .act = attack},
    {.aim = enemies, .spread = true, .act = inferno},
    {.aim = enemyBy(ETargetType::Random_2), .act = twoDashes},
    {.trigger = Trigger::Beattacked, .hook = &zhouyuSkill3, .when = wasAttacked, .act = curseAttacker},
    {.when = seesCursed, .act = pursue},
};
constexpr Unit units[] = {{3008, zhouyu, {0, 0, 80}, {5, "enery_zhouyu"}}};
}  // namespace

UnitRows zhouyuUnits() { return units; }
