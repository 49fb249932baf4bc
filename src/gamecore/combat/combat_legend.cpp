/*
 * Fills a side's energy gauge and spends it on the active skill of its formation. execBigSkill and
 * checkAutoExecBigSkill differ in their conditions, but both end in fire, which empties the gauge
 * and plays the skill's line on the timeline. actioning_ stays set from there until end is called,
 * and mxCombatRound holds back turns meanwhile.
 */
#include "gamecore/combat/combat_legend.h"

#include "engine/log.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/formation.h"
#include "gamecore/combat/formula.h"

namespace {
constexpr double FULL = 100, PER_ROUND = 10, PVP_START = 50;
}  // namespace

// Outside battles between players the enemy's formation does nothing.
mxCombatLegend::mxCombatLegend(Battle& battle, ForceType side, const BattleFormation* formation)
    : battle(battle), forceType(side), god_(formation) {
  // With no formation data formation_ stays null, which keeps isCanExec false and makes addEnergy
  // do nothing.
  if (!god_) return;
  if (side == ForceType::Left || battle.isPvP()) formation_ = findFormation(god_->FormationId);
  energy_ = battle.isPvP() ? PVP_START : std::clamp(god_->Energy.value_or(0), 0.0, FULL);
  const auto* row = BattleTables::find(battle.tables.formationSkills, god_->ActSkill.SkillId);
  if (row)
    value_ = std::clamp(row->base1 + row->lvlFactor * god_->ActSkill.Level, 0.0, 1e6);
  else if (formation_)
    warnOnce("invalid legend ActionSkill");
}

int mxCombatLegend::getEnergyPercent() const { return static_cast<int>(std::clamp(energy_, 0.0, FULL)); }

void mxCombatLegend::addEnergy(double n) {
  if (!formation_) return;
  // The view hears only of the step that fills the gauge: 95 + 10 reports it, a further gain at
  // 100 does not.
  if (forceType == ForceType::Left && energy_ < FULL && energy_ + n >= FULL) battle.view.legendFull();
  energy_ = std::min(energy_ + n, FULL);
}

void mxCombatLegend::newRound(int round) {
  // With this gain alone, a gauge that starts at 50 is full in round 6.
  if (round > 1) addEnergy(PER_ROUND);
}

void mxCombatLegend::execInitPassiveSkill(mxHero& hero) {
  if (!formation_) return;
  for (int id : god_->PasSkill) {
    // The table is searched by the full id, the formation by its last two digits: 305 runs passive
    // 5.
    if (!BattleTables::find(battle.tables.formationSkills, id))
      warnOnce("invalid legend PassiveSkillIndex " + numText(id % 100));
    else
      formation_->execPassive(*this, id % 100, hero);
  }
}

void mxCombatLegend::fire() {
  energy_ = 0;
  // Set before act runs, so that code called from there already finds the legend busy.
  actioning_ = true;
  const Ref<Line> line = make<Line>();
  if (!formation_->act(*this, *line)) {
    actioning_ = false;
    return;
  }
  battle.view.legendStarted(forceType, getId());
  battle.clock.play(timeline, line);
}

void mxCombatLegend::end() {
  // Only the first call after a skill has an effect; a repeated one does not resume the heroes
  // again.
  if (!std::exchange(actioning_, false)) return;
  battle.view.dimLegend(false);
  battle.forEachHero([](mxHero& hero) { hero.resume(); });
}

bool mxCombatLegend::execBigSkill() {
  if (!isCanExec() || actioning_ || battle.isPvP() || !battle.inFight() || battle.qte.isVisible() ||
      battle.qte.getQteTarget() || battle.left.isAllDied() || battle.right.isAllDied())
    return false;
  fire();
  return true;
}

bool mxCombatLegend::checkAutoExecBigSkill() {
  // Either side's running skill blocks this one, so the two legends take turns.
  if (!isCanExec() || !battle.autoCombat || !battle.isPvP() || battle.left.legend.actioning_ ||
      battle.right.legend.actioning_ || !battle.inFight() || battle.left.isAllDied() || battle.right.isAllDied() ||
      battle.qte.isVisible())
    return false;
  fire();
  return true;
}

// The team's fight value, which all its heroes carry.
double mxCombatLegend::teamFightValue() {
  const Heroes& heros = battle.getHeros(forceType);
  return heros.empty() ? 0 : heros.front()->fv;
}

double mxCombatLegend::strike(mxHero& target, double amount, int attackType) {
  // The blow has no attacking hero, so its damage is booked on the legend, and getBigBossHitHpStat
  // adds it to that of the heroes.
  const double done = calcHitValue(nullptr, target, amount, attackType, {.scattered = true});
  damageStat += done;
  return done;
}

void mxCombatLegend::heal(mxHero& target, double amount) {
  cureStat += calcCure(battle, nullptr, target, nullptr, amount, {.count = 5, .delay = 0, .interval = 10_f});
}
