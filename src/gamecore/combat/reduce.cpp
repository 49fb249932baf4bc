// The reductions that every damage passes on its way to a hero, in this order. The chances are drawn in this order too,
// each only when everything before it in its step holds.
#include "gamecore/combat/battle.h"
#include "gamecore/combat/formula.h"

using enum EBuffMembers::EBuff;

namespace {
// What is left of a step's result at least: 1 whether or not it held, 1 when it held, or anything.
enum class Floor { Always, WhenHeld, None };

struct Reduction {
  Hook hook = Hook::None;  // a skill that the target must have
  bool (*when)(const Damage&) = nullptr;
  double chance = 1000;
  double (*leaves)(const Damage&) = nullptr;  // without it the skill's terms say how much less
  Floor floor = Floor::Always;
  bool bubble = true;
  void (*also)(const Damage&) = nullptr;  // is told the damage as it came
};

// ---- Conditions ----

bool byAnybody(const Damage& d) { return d.attacker != nullptr; }
bool byPhysic(const Damage& d) { return d.isPhysic(); }
bool byMagic(const Damage& d) { return d.isMagic(); }
bool byPhysicViolent(const Damage& d) { return d.isPhysic() && d.violent; }
template <EBuff state>
bool by(const Damage& d) {
  return d.attacker && d.attacker->is(state);
}
template <EBuff state>
bool holds(const Damage& d) {
  return d.target.is(state);
}

int friendsOf(const mxHero& hero) { return hero.battle.getLivedHeroCount(hero.forceType); }
bool isOutnumbered(const Damage& d) {
  return d.attacker && d.target.battle.getLivedHeroCount(getFlipForceType(d.target.forceType)) > friendsOf(d.target);
}

// ---- What is left ----

template <int percent>
double share(const Damage& d) {
  return d.value * (percent / 100.0);
}
template <EBuff shield>
double tenthLessPerLayer(const Damage& d) {
  return d.value * (1 - d.target.layers(shield) * 0.1);
}
double darkCap(const Damage& d) { return d.target.maxHp * 0.3 / d.sections; }

template <EBuff buff>
void answersWith(const Damage& d) {
  d.target.battle.buffs.give(buff, &d.target, *d.attacker);
}

constexpr Reduction reductions[] = {
    {.when = holds<Mowen40006>,
     .chance = 250,
     .leaves = share<50>,
     .floor = Floor::None,
     .bubble = false,
     .also = [](const Damage& d) { d.target.battle.view.mowen(d.target, Mowen40006); }},
    {.when = holds<RoundShield>, .leaves = share<75>, .floor = Floor::WhenHeld},
    {.hook = Hook::simayiSkill3,
     .when = [](const Damage& d) { return d.target.hook(Hook::simayiSkill3)->terms(d.target).ratio > 0; }},
    {.hook = Hook::sunjianSkill3,
     .when = byAnybody,
     .chance = 500,
     .also = [](const Damage& d) { d.target.addMp(10.0 / d.sections); }},
    {.when = [](const Damage& d) { return d.attacker && d.target.is(DaqiaoShield); },
     .leaves = share<100>,
     .floor = Floor::None,
     .bubble = false,
     .also = [](const Damage& d) { d.attacker->addMp(-20.0 / d.sections); }},
    {.hook = Hook::daqiaoSkill3, .chance = 500, .floor = Floor::None},
    {.hook = Hook::xiaoqiaoSkill3, .when = byPhysic, .leaves = share<50>},
    {.when = [](const Damage& d) { return by<Zuzhou>(d) && d.target.is(SunquanShield); }, .leaves = share<50>},
    {.hook = Hook::zhouyuSkill3, .when = byPhysicViolent, .leaves = share<10>},
    {.hook = Hook::zhouyuSkill3, .when = [](const Damage& d) { return !byPhysicViolent(d); }},
    {.hook = Hook::menghuoSkill3,
     .when = [](const Damage& d) { return d.isPhysic() && by<Suoding>(d); },
     .leaves = share<75>,
     .bubble = false},
    {.hook = Hook::liubeiSkill4, .when = byAnybody},
    {.hook = Hook::huaxiongSkill3, .when = byPhysic},
    {.when = holds<RendeShield>, .leaves = tenthLessPerLayer<RendeShield>, .floor = Floor::WhenHeld},
    {.hook = Hook::liushanSkill3, .when = by<Suoding>, .floor = Floor::None},
    {.hook = Hook::jiaxuSkill4, .when = by<Hunluan>, .floor = Floor::WhenHeld, .also = answersWith<Hunluan>},
    {.hook = Hook::caorenSkill3, .when = byMagic},
    {.hook = Hook::diaochanSkill3,
     .when = byPhysic,
     .leaves = share<50>,
     .also = [](const Damage& d) { d.target.diaochanStore.add(d.value * 0.5); }},
    {.hook = Hook::hanxiandiSkill3, .when = byPhysic, .floor = Floor::None},
    {.hook = Hook::hanxiandiSkill4,
     .when = [](const Damage& d) { return d.attacker && d.violent; },
     .leaves = share<10>,
     .also = [](const Damage& d) { d.target.hook(Hook::hanxiandiSkill4)->count = 1; }},
    {.hook = Hook::yujiSkill3,
     .when = [](const Damage& d) { return d.target.yujiSkill1Execed; },
     .leaves = share<75>,
     .floor = Floor::None},
    {.when = [](const Damage& d) { return d.target.is(Heihua) && d.value > darkCap(d); },
     .leaves = darkCap,
     .floor = Floor::None},
    {.hook = Hook::zhangzhaoSkill3, .when = isOutnumbered},
    {.hook = Hook::shixieSkill2, .when = byAnybody, .chance = 100, .also = answersWith<Zuzhou>},
    {.hook = Hook::bosslvbuSkill4,
     .when = [](const Damage& d) { return friendsOf(d.target) > 1; },
     .leaves = [](const Damage& d) { return d.value * (1 - (friendsOf(d.target) - 1) * 0.2); }},
    {.hook = Hook::xusheng2Skill2,
     .when = [](const Damage& d) { return d.target.xusheng2Zitai == 1; },
     .floor = Floor::None},
    {.hook = Hook::chengyu1Skill4,
     .when = by<Suoding>,
     .floor = Floor::None,
     .also = [](const Damage& d) { d.target.energy.add(); }},
    {.hook = Hook::zhurong1Skill4,
     .when = [](const Damage& d) { return d.attacker && d.target.battle.buffs.heroHasShield(d.target); },
     .chance = 300,
     .leaves = share<100>,
     .floor = Floor::None,
     .bubble = false,
     .also =
         [](const Damage& d) {
           d.target.battle.buffs.give(Guwu, &d.target, d.target);
           d.target.energy.add();
         }},
    // Each hit under this shield makes the next one weaker, until the hero's own turn.
    {.when = holds<YunlvShield>,
     .leaves = tenthLessPerLayer<YunlvShield>,
     .floor = Floor::None,
     .also = [](const Damage& d) { d.target.setLayers(YunlvShield, d.target.layers(YunlvShield) + 1); }}};

// False when the step does not hold.
bool reduce(Damage& d, const Reduction& step) {
  Battle& battle = d.target.battle;
  const Skill* skill = step.hook == Hook::None ? nullptr : d.target.hook(step.hook);
  if ((step.hook != Hook::None && !skill) || (step.when && !step.when(d)) || !battle.isSucceedRate(step.chance))
    return false;
  const double left = step.leaves ? step.leaves(d) : skill->terms(d.target).lessen(d.value, d.sections);
  if (step.bubble && left < d.value) battle.view.bubble(d.target, ECombatBubble::JianMian, 0);
  if (step.also) step.also(d);
  d.value = left;
  return true;
}
}  // namespace

double calcAllReduce(Damage damage) {
  for (const Reduction& step : reductions) {
    const bool held = reduce(damage, step);
    if (step.floor == Floor::Always || (step.floor == Floor::WhenHeld && held))
      damage.value = std::max(damage.value, 1.0);
  }
  return damage.value;
}
