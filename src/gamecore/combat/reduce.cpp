// The reductions that every damage passes on its way to a hero, in this order. The chances are drawn in this order too,
// each only when everything before it in its step holds.
#include "gamecore/combat/battle.h"
#include "gamecore/combat/formula.h"

namespace {
enum Need : unsigned { Always = 0, Attacker = 1, PhysicHit = 2, MagicHit = 4, Locked = 8, Violent = 16 };

struct Reduction {
  Hook hook = Hook::None;  // a skill of the target
  unsigned needs = Always;
  double chance = 1000;
  double factor = 0;    // 0: by the skill's own terms
  bool bounded = true;  // leaves at least 1
  bool bubble = true;
  void (*also)(const Damage&, Skill&) = nullptr;
  void (*special)(Damage&) = nullptr;  // a step with rules of its own
};

void showReduced(const Damage& d) { d.target.battle.view.bubble(d.target, ECombatBubble::JianMian, 0); }

bool holds(const Damage& d, unsigned needs) {
  return (!(needs & (Attacker | Locked)) || d.attacker) && (!(needs & PhysicHit) || d.isPhysic()) &&
         (!(needs & MagicHit) || d.isMagic()) && (!(needs & Locked) || d.attacker->is(EBuff::Suoding)) &&
         (!(needs & Violent) || d.violent);
}

void byLayers(Damage& d, EBuff buff) {
  if (const int layers = d.target.layers(buff)) {
    d.value *= 1 - layers * 0.1;
    showReduced(d);
  }
}

// ---- Steps with rules of their own ----

void mowen40006(Damage& d) {
  if (!d.target.is(EBuff::Mowen40006) || !d.target.battle.isSucceedRate(250)) return;
  d.target.battle.view.mowen(d.target, EBuff::Mowen40006);
  d.value *= 0.5;
}

void roundShield(Damage& d) {
  if (!d.target.is(EBuff::RoundShield)) return;
  d.value = std::max(d.value * 0.75, 1.0);
  showReduced(d);
}

void simayi(Damage& d) {
  const Skill* skill = d.target.hook(Hook::simayiSkill3);
  const Terms terms = skill ? skill->terms(d.target) : Terms{};
  if (terms.ratio <= 0) return;
  const double before = d.value;
  d.value = before * (1 - terms.ratio) - terms.abs / d.sections;
  if (before - d.value > 1) showReduced(d);
}

void daqiaoShield(Damage& d) {
  if (d.attacker && d.target.is(EBuff::DaqiaoShield)) d.attacker->addMp(-20.0 / d.sections);
}

void sunquanShield(Damage& d) {
  if (!d.attacker || !d.attacker->is(EBuff::Zuzhou) || !d.target.is(EBuff::SunquanShield)) return;
  d.value *= 0.5;
  showReduced(d);
}

void rendeShield(Damage& d) {
  if (!d.target.is(EBuff::RendeShield)) return;
  byLayers(d, EBuff::RendeShield);
  d.value = std::max(d.value, 1.0);
}

void heihua(Damage& d) {
  const double cap = d.target.maxHp * 0.3 / d.sections;
  if (!d.target.is(EBuff::Heihua) || d.value <= cap) return;
  d.value = cap;
  showReduced(d);
}

void yuji(Damage& d) {
  if (!d.target.yujiSkill1Execed || !d.target.hook(Hook::yujiSkill3)) return;
  d.value *= 0.75;
  showReduced(d);
}

void bossLvbu(Damage& d) {
  const int living = d.target.battle.getLivedHeroCount(d.target.forceType);
  if (living <= 1 || !d.target.hook(Hook::bosslvbuSkill4)) return;
  d.value *= 1 - (living - 1) * 0.2;
  showReduced(d);
}

// Each hit under the shield makes the next one weaker, until the hero's own turn.
void yunlvShield(Damage& d) {
  byLayers(d, EBuff::YunlvShield);
  if (d.target.battle.buffs.heroHasBuff(d.target, EBuff::YunlvShield))
    d.target.setLayers(EBuff::YunlvShield, d.target.layers(EBuff::YunlvShield) + 1);
}

bool outnumbered(const mxHero& hero) {
  Battle& battle = hero.battle;
  return battle.getLivedHeroCount(getFlipForceType(hero.forceType)) > battle.getLivedHeroCount(hero.forceType);
}
void zhangzhao(Damage& d) {
  const Skill* skill = d.attacker ? d.target.hook(Hook::zhangzhaoSkill3) : nullptr;
  if (!skill || !outnumbered(d.target)) return;
  const Terms terms = skill->terms(d.target);
  d.value = d.value * (1 - terms.ratio) - terms.abs / d.sections;
  showReduced(d);
}

void xusheng2(Damage& d) {
  const Skill* skill = d.target.xusheng2Zitai == 1 ? d.target.hook(Hook::xusheng2Skill2) : nullptr;
  if (!skill) return;
  const Terms terms = skill->terms(d.target);
  d.value = d.value * (1 - terms.ratio) - terms.abs / d.sections;
  showReduced(d);
}

void jiaxu(Damage& d) {
  const Skill* skill = d.attacker && d.attacker->is(EBuff::Hunluan) ? d.target.hook(Hook::jiaxuSkill4) : nullptr;
  if (!skill) return;
  const Terms terms = skill->terms(d.target);
  d.value = std::max(d.value * (1 - terms.ratio) - terms.abs / d.sections, 1.0);
  showReduced(d);
  d.target.battle.buffs.give(EBuff::Hunluan, &d.target, *d.attacker);
}

void zhurong1(Damage& d) {
  Battle& battle = d.target.battle;
  if (!d.attacker || !d.target.hook(Hook::zhurong1Skill4) || !battle.buffs.heroHasShield(d.target) ||
      !battle.isSucceedRate(300))
    return;
  battle.buffs.give(EBuff::Guwu, &d.target, d.target);
  d.target.energy.add();
}

constexpr Reduction reductions[] = {
    {.bounded = false, .special = mowen40006},
    {.bounded = false, .special = roundShield},
    {.special = simayi},
    {.hook = Hook::sunjianSkill3,
     .needs = Attacker,
     .chance = 500,
     .also = [](const Damage& d, Skill&) { d.target.addMp(10.0 / d.sections); }},
    {.bounded = false, .special = daqiaoShield},
    {.hook = Hook::daqiaoSkill3, .chance = 500, .bounded = false},
    {.hook = Hook::xiaoqiaoSkill3, .needs = PhysicHit, .factor = 0.5},
    {.special = sunquanShield},
    {.hook = Hook::zhouyuSkill3, .needs = PhysicHit | Violent, .factor = 0.1},
    {.hook = Hook::menghuoSkill3, .needs = PhysicHit | Locked, .factor = 0.75, .bubble = false},
    {.hook = Hook::liubeiSkill4, .needs = Attacker},
    {.hook = Hook::huaxiongSkill3, .needs = PhysicHit},
    {.bounded = false, .special = rendeShield},
    {.hook = Hook::liushanSkill3, .needs = Locked, .bounded = false},
    {.bounded = false, .special = jiaxu},
    {.hook = Hook::caorenSkill3, .needs = MagicHit},
    {.hook = Hook::diaochanSkill3, .needs = PhysicHit, .factor = 0.5},
    {.hook = Hook::hanxiandiSkill3, .needs = PhysicHit, .bounded = false},
    {.hook = Hook::hanxiandiSkill4,
     .needs = Attacker | Violent,
     .factor = 0.1,
     .also = [](const Damage&, Skill& skill) { skill.count = 1; }},  // it answers that hit
    {.bounded = false, .special = yuji},
    {.bounded = false, .special = heihua},
    {.special = zhangzhao},
    {.hook = Hook::shixieSkill2,
     .needs = Attacker,
     .chance = 100,
     .also = [](const Damage& d, Skill&) { d.target.battle.buffs.give(EBuff::Zuzhou, &d.target, *d.attacker); }},
    {.special = bossLvbu},
    {.bounded = false, .special = xusheng2},
    {.hook = Hook::chengyu1Skill4,
     .needs = Locked,
     .bounded = false,
     .also = [](const Damage& d, Skill&) { d.target.energy.add(); }},
    {.bounded = false, .special = zhurong1},
    {.bounded = false, .special = yunlvShield}};

void byHook(Damage& d, const Reduction& step) {
  Skill* skill = d.target.hook(step.hook);
  if (!skill) return;
  double factor = step.factor;
  if (!holds(d, step.needs)) {
    // All but physical critical hits on Zhou Yu take his ordinary reduction.
    if (step.hook != Hook::zhouyuSkill3) return;
    factor = 0;
  }
  if (!d.target.battle.isSucceedRate(step.chance)) return;
  if (step.hook == Hook::diaochanSkill3) d.target.diaochanStore.add(d.value * 0.5);
  const Terms terms = factor ? Terms{1 - factor, 0} : skill->terms(d.target);
  d.value = d.value * (1 - terms.ratio) - terms.abs / d.sections;
  if (step.bubble) showReduced(d);
  if (step.also) step.also(d, *skill);
}
}  // namespace

double calcAllReduce(Battle&, Damage damage) {
  for (const Reduction& step : reductions) {
    if (step.special)
      step.special(damage);
    else
      byHook(damage, step);
    if (step.bounded) damage.value = std::max(damage.value, 1.0);
  }
  return damage.value;
}
