#include "gamecore/combat/formation.h"

#include "gamecore/combat/battle.h"
#include "gamecore/combat/skill.h"

namespace {
// ---- Passives: shares of a hero's own attributes, and a few other things ----

enum Other {
  MaxHp = 20,
  RoundHp,
  Favoured,
  Guarded,
  PhysicDealt,
  MagicDealt,
  PhysicTaken,
  MagicTaken,
  PhysicViolent,
  MagicViolent,
  PhysicUnhit,
  MagicUnhit
};

struct Change {
  int what = 0;
  double share = 0;
};
struct Passive {
  int formation, index;
  Change friends[2], enemies[2];
};

using A = EAttrType;
constexpr Passive passives[] = {{1, 2, {{A::PhysicAttack, .1}, {A::Violent, .15}}, {}},
                                {1, 3, {{A::PhysicDefend, .1}, {A::Block, .15}}, {}},
                                {1, 4, {{A::Tough, .15}}, {{A::PhysicAttack, -.1}}},
                                {1, 5, {{A::Violent, .15}}, {{A::PhysicDefend, -.1}}},
                                {1, 6, {{A::Hit, .15}}, {{MaxHp, -.1}}},
                                {1, 7, {{A::PierceDamage, .15}}, {{RoundHp, -.05}}},
                                {1, 8, {{Favoured, ECountryType::Qun}}, {}},
                                {1, 9, {{Guarded, ECountryType::Qun}}, {}},
                                {2, 2, {{A::PhysicDefend, .1}, {A::Tough, .15}}, {}},
                                {2, 3, {{A::Dodge, .15}}, {{A::PhysicAttack, -.1}}},
                                {2, 4, {{A::Hit, .15}}, {{A::PhysicDefend, -.1}}},
                                {2, 5, {{A::PhysicAttack, .1}, {A::PierceDamage, .15}}, {}},
                                {2, 6, {{MaxHp, .1}, {A::Dodge, .15}}, {}},
                                {2, 7, {{RoundHp, .05}, {A::Block, .15}}, {}},
                                {2, 8, {{Favoured, ECountryType::Wu}}, {}},
                                {2, 9, {{Guarded, ECountryType::Wu}}, {}},
                                {3, 2, {{A::PierceDamage, .15}}, {{A::MagicDefend, -.1}}},
                                {3, 3, {{A::Hit, .15}}, {{A::PhysicDefend, -.1}}},
                                {3, 4, {}, {{MaxHp, -.1}, {A::Block, -.15}}},
                                {3, 5, {{A::MagicAttack, .1}}, {{A::Dodge, -.15}}},
                                {3, 6, {{A::PhysicAttack, .1}, {A::Violent, .15}}, {}},
                                {3, 7, {}, {{RoundHp, -.05}, {A::Tough, -.15}}},
                                {3, 8, {{Favoured, ECountryType::Wei}}, {}},
                                {3, 9, {{Guarded, ECountryType::Wei}}, {}},
                                {4, 2, {{A::MagicAttack, .1}, {A::Hit, .15}}, {}},
                                {4, 3, {{A::Block, .15}}, {{A::MagicAttack, -.1}}},
                                {4, 4, {{A::MagicDefend, .1}, {A::Tough, .15}}, {}},
                                {4, 5, {{A::Hit, .15}}, {{A::MagicDefend, -.1}}},
                                {4, 6, {{A::PierceDamage, .15}}, {{MaxHp, -.1}}},
                                {4, 7, {{A::Violent, .15}}, {{RoundHp, -.05}}},
                                {4, 8, {{Favoured, ECountryType::Shu}}, {}},
                                {4, 9, {{Guarded, ECountryType::Shu}}, {}},
                                {5, 2, {{A::MagicAttack, .1}, {A::Hit, .15}}, {}},
                                {5, 3, {{A::Block, .15}}, {{A::MagicAttack, -.1}}},
                                {5, 4, {{A::MagicDefend, .1}}, {{A::Tough, -.15}}},
                                {5, 5, {}, {{A::MagicDefend, -.1}, {A::Hit, -.15}}},
                                {5, 6, {{MaxHp, .1}, {A::PierceDamage, .15}}, {}},
                                {5, 7, {{RoundHp, .05}, {A::Tough, .15}}, {}},
                                {5, 8, {{MagicDealt, .1}, {MagicViolent, 100}}, {}},
                                {5, 9, {{MagicTaken, .2}, {MagicUnhit, 100}}, {}},
                                {6, 2, {{A::PhysicAttack, .1}, {A::Violent, .15}}, {}},
                                {6, 3, {{A::PhysicDefend, .1}, {A::Block, .15}}, {}},
                                {6, 4, {}, {{A::PhysicAttack, -.1}, {A::Tough, -.15}}},
                                {6, 5, {}, {{A::PhysicDefend, -.1}, {A::Violent, -.15}}},
                                {6, 6, {}, {{MaxHp, -.1}, {A::Block, -.15}}},
                                {6, 7, {{A::Violent, .15}}, {{RoundHp, -.05}}},
                                {6, 8, {{PhysicDealt, .1}, {PhysicViolent, 100}}, {}},
                                {6, 9, {{PhysicTaken, .2}, {PhysicUnhit, 100}}, {}}};

void apply(const Change& change, mxHero& hero) {
  const double x = change.share;
  const auto rate = [&hero](RateSide side, RateKind kind, RateScope scope) -> double& {
    return hero.rates[side][kind][scope];
  };
  switch (change.what) {
    case 0:
      break;
    // A tenth of what it has now, or of what it came with.
    case MaxHp:
      if (x > 0)
        hero.addBuffMaxHp(x * hero.maxHp / hero.baseMaxHp, false);
      else if (!hero.isBigBoss())
        hero.reduceBuffMaxHp(-x);
      break;
    case RoundHp:
      if (x > 0 || !hero.isBigBoss()) hero.formationRoundHpPoint += x;
      break;
    case Favoured:
      hero.formation8.set(static_cast<size_t>(x) - 1);
      break;
    case Guarded:
      hero.formation9.set(static_cast<size_t>(x) - 1);
      break;
    case PhysicDealt:
      hero.dealt[Scope::Physic] += x;
      break;
    case MagicDealt:
      hero.dealt[Scope::Magic] += x;
      break;
    case PhysicTaken:
      hero.addTaken(Scope::Physic, x);
      break;
    case MagicTaken:
      hero.addTaken(Scope::Magic, x);
      break;
    case PhysicViolent:
      rate(RateSide::Attack, RateKind::Violent, RateScope::Physic) += x;
      break;
    case MagicViolent:
      rate(RateSide::Attack, RateKind::Violent, RateScope::Magic) += x;
      break;
    case PhysicUnhit:
      rate(RateSide::Defend, RateKind::Unhit, RateScope::Physic) += x;
      break;
    case MagicUnhit:
      rate(RateSide::Defend, RateKind::Unhit, RateScope::Magic) += x;
      break;
    default:
      hero.addAttr(change.what, x * hero.baseAttr(change.what));
      break;
  }
}

// ---- Big skills. All heroes stand still meanwhile; those who are struck stir. ----

using Legend = mxCombatLegend;

void bomb(Legend& legend, ForceType at, int effectId) {
  const Heroes& heros = legend.battle.getHeros(legend.forceType);
  if (!heros.empty()) legend.battle.view.bomb(*heros.front(), at, getCombatHeroPos(at, 5), effectId, 0);
}

void open(Legend& legend, Line& line, int ownBomb, std::initializer_list<int> enemyBombs = {}) {
  line.add([&legend, ownBomb, bombs = std::vector<int>(enemyBombs)] {
    legend.battle.view.dimLegend(true);
    legend.battle.forEachHero([](mxHero& hero) { hero.pause(); });
    bomb(legend, legend.forceType, ownBomb);
    for (int effectId : bombs) bomb(legend, getFlipForceType(legend.forceType), effectId);
    legend.battle.view.sound("audio/sound/dw_rise_normal.mp3");
  });
}

void close(Legend& legend, Line& line) {
  line.add([&legend] { legend.end(); });
}

// Five strikes on every enemy, each with a chance to leave a mark.
bool fiveStrikes(Legend& legend, Line& line, int effectId, int attackType, double amount, EBuff buff) {
  const Heroes targets = legend.battle.getLiveHeros(getFlipForceType(legend.forceType));
  for (int i = 0; i < 5; ++i) {
    line.add([=, &legend] {
      for (mxHero* target : targets) {
        target->playBehit(effectId, true);
        if (legend.strike(*target, amount / 5, attackType) <= 0) continue;
        if (legend.battle.isSucceedRate(legend.value() * 10 / 5)) legend.battle.buffs.give(buff, target, *target);
      }
    });
    line.wait(i < 4 ? 5_f : 0);
  }
  return !targets.empty();
}

template <class Heal>
bool healFriends(Legend& legend, Line& line, int effectId, Heal heal) {
  const Heroes targets = legend.battle.getLiveHeros(legend.forceType);
  line.add([=, &legend] {
    for (mxHero* target : targets) {
      heal(*target);
      legend.battle.view.effect(*target, effectId, 0);
    }
  });
  return !targets.empty();
}

// The fallen first, then who has least.
mxHero* neediest(Legend& legend) {
  Heroes fallen;
  mxHero* weakest = nullptr;
  for (mxHero* hero : legend.battle.getHeros(legend.forceType)) {
    if (hero->isDie())
      fallen.push_back(hero);
    else if (!weakest || hero->getHpPercent() < weakest->getHpPercent())
      weakest = hero;
  }
  legend.battle.randomTargetList(fallen);
  return fallen.empty() ? weakest : fallen.front();
}

bool wugong(Legend& legend, Line& line) {
  open(legend, line, 7010100, {7010103});
  line.wait(40_f);
  const bool any =
      fiveStrikes(legend, line, 7010102, EAttackType::Physic, legend.teamFightValue() * 0.1, EBuff::Canfei);
  line.wait(18_f);
  close(legend, line);
  return any;
}

bool fangyu(Legend& legend, Line& line) {
  open(legend, line, 7010200);
  line.wait(35_f);
  const bool any = healFriends(legend, line, 7010201, [&legend](mxHero& target) {
    legend.battle.buffs.give(EBuff::ValueShield, &target, target, legend.teamFightValue() * 0.1 + legend.value());
    legend.heal(target, target.maxHp * legend.value() / 100);
  });
  line.wait(35_f);
  close(legend, line);
  return any;
}

bool zhiliao(Legend& legend, Line& line) {
  open(legend, line, 7010300);
  line.wait(54_f);
  const bool any = healFriends(legend, line, 7010301, [&legend](mxHero& target) {
    legend.heal(target, legend.teamFightValue() * 0.1);
    target.addMp(legend.value());
  });
  line.wait(36_f);
  close(legend, line);
  return any;
}

// Those it struck down answer when the field is free again.
bool fagong(Legend& legend, Line& line) {
  open(legend, line, 7010400, {7010401, 7010403});
  line.wait(45_f);
  const Heroes targets = legend.battle.getLiveHeros(getFlipForceType(legend.forceType));
  const double amount = legend.teamFightValue() * 0.1 + legend.value();
  const bool any = fiveStrikes(legend, line, 7010402, EAttackType::Magic, amount, EBuff::Hunluan);
  line.wait(20_f);
  close(legend, line);
  line.add([targets, &legend] {
    if (!legend.battle.inFight()) return;
    for (mxHero* target : targets)
      if (target->isDie()) target->execPassiveSkill(Trigger::DeathAttack);
  });
  return any;
}

bool jianpo5(Legend& legend, Line& line) {
  open(legend, line, 7010500);
  line.wait(38_f);
  line.add([&legend] {
    mxHero* target = neediest(legend);
    if (!target) return;
    const double amount = legend.teamFightValue() * 0.3;
    legend.heal(*target, amount);
    mxHero* leader = legend.battle.getHeros(legend.forceType).front();
    if (legend.battle.isSucceedRate(legend.value() * 10))
      legend.battle.buffs.give(EBuff::ValueShield, leader, *target, amount);
    legend.battle.view.effect(*target, 7010501, 0);
  });
  line.wait(35_f);
  close(legend, line);
  return true;
}

bool jianpo6(Legend& legend, Line& line) {
  Heroes enemies = legend.battle.getLiveHeros(getFlipForceType(legend.forceType));
  if (enemies.empty()) return false;
  legend.battle.randomTargetList(enemies);
  mxHero* target = enemies.front();
  open(legend, line, 7010600);
  line.add([&legend, target] { legend.battle.view.effect(*target, 7010601, 0); });
  line.wait(36_f);
  line.add([&legend, target] {
    target->resume();
    const double twice = legend.battle.isSucceedRate(legend.value() * 10) ? 2 : 1;
    legend.strike(*target, legend.teamFightValue() * 0.3 * twice, EAttackType::Physic);
  });
  line.wait(37_f);
  close(legend, line);
  return true;
}

constexpr Formation formations[] = {{1, wugong}, {2, fangyu}, {3, zhiliao}, {4, fagong}, {5, jianpo5}, {6, jianpo6}};
}  // namespace

void Formation::execPassive(mxCombatLegend& legend, int index, mxHero& hero) const {
  for (const Passive& passive : passives)
    if (passive.formation == id && passive.index == index)
      for (const Change& change : hero.forceType == legend.forceType ? passive.friends : passive.enemies)
        apply(change, hero);
}

const Formation* findFormation(int id) {
  for (const Formation& formation : formations)
    if (formation.id == id) return &formation;
  return nullptr;
}
