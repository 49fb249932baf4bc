// The big skills of the formations. All heroes stand still meanwhile; those who are struck stir.
#include "gamecore/combat/formation.h"

#include "gamecore/combat/battle.h"
#include "gamecore/combat/skill.h"

namespace {
using Legend = mxCombatLegend;

constexpr std::string_view SOUND_CALL = "audio/sound/qn_ui_bigskill.mp3", SOUND_RISE = "audio/sound/dw_rise_normal.mp3",
                           SOUND_BLOW = "audio/sound/dw_attack_quantou.mp3", SOUND_BOMB = "audio/sound/dw_bomb_2.mp3",
                           SOUND_CURE = "audio/sound/dw_cure.mp3";

// Nothing plays at the call: this adds a step that plays the sound when the line gets there. The
// step keeps only a string_view, so the characters must outlive the line, as those of the
// constants above do.
void sound(Legend& legend, Line& line, std::string_view path) {
  line.add([&legend, path] { legend.battle.view.sound(path); });
}

// The first hero of the legend's own side is handed over even when the bomb goes off on the
// enemy's. With an empty own side there is nobody to pass, and nothing is shown.
void bomb(Legend& legend, ForceType at, int effectId) {
  const Heroes& heros = legend.battle.getHeros(legend.forceType);
  if (!heros.empty()) legend.battle.view.bomb(*heros.front(), at, getCombatHeroPos(at, 5), effectId, 0);
}

void open(Legend& legend, Line& line, int ownBomb, std::initializer_list<int> enemyBombs = {}) {
  // The ids are copied into a vector because the array behind an initializer_list is gone by the
  // time this step runs. The legend is held by reference and has to outlive the line.
  line.add([&legend, ownBomb, bombs = std::vector<int>(enemyBombs)] {
    legend.battle.view.dimLegend(true);
    legend.battle.forEachHero([](mxHero& hero) { hero.pause(); });
    bomb(legend, legend.forceType, ownBomb);
    for (int effectId : bombs) bomb(legend, getFlipForceType(legend.forceType), effectId);
    legend.battle.view.sound(SOUND_RISE);
  });
}

void close(Legend& legend, Line& line) {
  // Steps added after this one run once the legend has ended; fagong relies on that.
  line.add([&legend] { legend.end(); });
}

// Five strikes on every enemy, each with a chance to leave a mark.
bool fiveStrikes(Legend& legend, Line& line, int effectId, int attackType, double amount, EBuff buff) {
  // The targets are fixed while the timeline is written, so the same heroes are gone through five
  // times, even if one falls on the way.
  const Heroes targets = legend.battle.getLiveHeros(getFlipForceType(legend.forceType));
  for (int i = 0; i < 5; ++i) {
    line.add([=, &legend] {
      for (mxHero* target : targets) {
        target->playBehit(effectId, true);
        // The amount is for the whole run: 1000 makes five strikes of 200. A strike that answers
        // nothing gives neither sound nor mark, though the hit animation has already played.
        if (legend.strike(*target, amount / 5, attackType) <= 0) continue;
        legend.battle.view.sound(SOUND_BLOW);
        // The rate is shared among the strikes too: a value of 50 asks for 500 / 5 = 100 at each
        // of them.
        if (legend.battle.isSucceedRate(legend.value() * 10 / 5)) legend.battle.buffs.give(buff, target, *target);
      }
    });
    if (attackType == EAttackType::Magic) sound(legend, line, SOUND_BOMB);
    // The last strike adds no pause of its own; how long to wait before closing is up to the
    // caller.
    line.wait(i < 4 ? 5_f : 0);
  }
  return !targets.empty();
}

// `heal` is copied into the step and called later, so it must not refer to locals of the caller.
// The lambdas below hold only the legend.
template <class Heal>
bool healFriends(Legend& legend, Line& line, int effectId, Heal heal) {
  const Heroes targets = legend.battle.getLiveHeros(legend.forceType);
  line.add([=, &legend] {
    for (mxHero* target : targets) {
      heal(*target);
      legend.battle.view.effect(*target, effectId, 0);
    }
    legend.battle.view.sound(SOUND_CURE);
  });
  return !targets.empty();
}

// The fallen first, then who has least.
mxHero* neediest(Legend& legend) {
  Heroes fallen;
  mxHero* weakest = nullptr;
  // The comparison is strict, so of two heroes with the same share of HP the earlier in the list
  // is kept.
  for (mxHero* hero : legend.battle.getHeros(legend.forceType)) {
    if (hero->isDie())
      fallen.push_back(hero);
    else if (!weakest || hero->getHpPercent() < weakest->getHpPercent())
      weakest = hero;
  }
  // Shuffling first makes the front a random one of the fallen. The answer is null only when the
  // side has no heroes.
  legend.battle.randomTargetList(fallen);
  return fallen.empty() ? weakest : fallen.front();
}

bool wugong(Legend& legend, Line& line) {
  sound(legend, line, SOUND_CALL);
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
  sound(legend, line, SOUND_RISE);
  const bool any = healFriends(legend, line, 7010201, [&legend](mxHero& target) {
    // The value is used twice: as points of shield and as a percentage of max HP. With a team
    // fight value of 50000, a value of 10 and 8000 max HP, the shield is 5010 and the heal 800.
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
    // Here the value is MP, and the heal depends on the team fight value alone.
    legend.heal(target, legend.teamFightValue() * 0.1);
    target.addMp(legend.value());
  });
  line.wait(36_f);
  close(legend, line);
  return any;
}

// Those it struck down answer when the field is free again.
bool fagong(Legend& legend, Line& line) {
  sound(legend, line, SOUND_CALL);
  open(legend, line, 7010400, {7010401, 7010403});
  line.wait(45_f);
  // Taken before the strikes on purpose: a list of the living made afterwards would lack the very
  // heroes who have to answer.
  const Heroes targets = legend.battle.getLiveHeros(getFlipForceType(legend.forceType));
  // The value counts as flat damage here and again as the rate of the mark inside fiveStrikes.
  const double amount = legend.teamFightValue() * 0.1 + legend.value();
  const bool any = fiveStrikes(legend, line, 7010402, EAttackType::Magic, amount, EBuff::Hunluan);
  line.wait(20_f);
  close(legend, line);
  line.add([targets, &legend] {
    // The strikes may have decided the battle, and then nobody answers any more.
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
    // Chosen when the step runs, not when the timeline is written, so it goes by who has fallen by
    // then. That is why the function answers true without looking for a target.
    mxHero* target = neediest(legend);
    if (!target) return;
    const double amount = legend.teamFightValue() * 0.3;
    legend.heal(*target, amount);
    // A target was found, so the side has at least one hero and front() is valid.
    mxHero* leader = legend.battle.getHeros(legend.forceType).front();
    if (legend.battle.isSucceedRate(legend.value() * 10))
      legend.battle.buffs.give(EBuff::ValueShield, leader, *target, amount);
    legend.battle.view.effect(*target, 7010501, 0);
    legend.battle.view.sound(SOUND_CURE);
  });
  line.wait(35_f);
  close(legend, line);
  return true;
}

bool jianpo6(Legend& legend, Line& line) {
  Heroes enemies = legend.battle.getLiveHeros(getFlipForceType(legend.forceType));
  // Answered before anything is added, so the line stays empty. The skills built on fiveStrikes
  // and healFriends write their whole timeline first and answer false at the end.
  if (enemies.empty()) return false;
  legend.battle.randomTargetList(enemies);
  mxHero* target = enemies.front();
  open(legend, line, 7010600);
  line.add([&legend, target] { legend.battle.view.effect(*target, 7010601, 0); });
  line.wait(36_f);
  line.add([&legend, target] {
    // The opening step paused the heroes; the one about to be struck is set going again.
    target->resume();
    // A single roll decides between 30 and 60 percent: a team fight value of 10000 makes 3000 or
    // 6000.
    const double twice = legend.battle.isSucceedRate(legend.value() * 10) ? 2 : 1;
    legend.strike(*target, legend.teamFightValue() * 0.3 * twice, EAttackType::Physic);
  });
  sound(legend, line, SOUND_BLOW);
  line.wait(37_f);
  close(legend, line);
  return true;
}

// The ids also select the rows in formation_passives.cpp, so the numbers in both tables must
// agree.
constexpr Formation formations[] = {{1, wugong}, {2, fangyu}, {3, zhiliao}, {4, fagong}, {5, jianpo5}, {6, jianpo6}};
}  // namespace

// The pointer leads into the static table above: it stays valid for the whole run and is not the
// caller's to free.
const Formation* findFormation(int id) {
  for (const Formation& formation : formations)
    if (formation.id == id) return &formation;
  return nullptr;
}
