/*
 * Keeps the player's chosen target and runs the reaction ring. checkQte decides whether a blow
 * continues a reaction or opens one, and the hero then carries it. show starts a ring; touched, or
 * update once the time is up, has it graded, and the grade goes to the left hero who is in a
 * reaction. Turns wait while the ring is visible.
 */
#include "gamecore/combat/combat_qte.h"

#include "gamecore/combat/battle.h"
#include "gamecore/combat/skill.h"

namespace {
constexpr int FOCUS_ROUNDS = 3;
constexpr int QTE_PLAYER_LEVEL = 5;
constexpr double RING_TIME = 1.2, FIRST_RING_FACTOR = 2.2 / 1.2;
constexpr double GREAT_FROM = 0.5, PERFECT_FROM = 1.0;  // of the ring's own time
}  // namespace

// ---- Focus ----

void mxCombatFocus::setTarget(mxHero* hero) {
  // Choosing the same hero again does not restart the countdown.
  if (cdRound_ > 0 || !hero || hero->isSame(target_)) return;
  target_ = hero;
  cdRound_ = FOCUS_ROUNDS;
}
// The countdown runs on after the target's death, so a new choice may still have to wait.
void mxCombatFocus::heroDied(const mxHero& hero) {
  if (hero.isSame(target_)) target_ = nullptr;
}

// ---- The ring ----

mxHero* mxCombatQte::getQteAttack() {
  for (mxHero* hero : battle_.getHeros(ForceType::Left))
    if (hero->isQting()) return hero;
  return nullptr;
}
mxHero* mxCombatQte::getQteTarget() {
  const mxHero* attacker = getQteAttack();
  return attacker ? attacker->qteTarget : nullptr;
}

void mxCombatQte::checkQte(mxHero& attacker, mxHero& target, Skill& skill, double damage) {
  if (battle_.record.PlayerLevel < QTE_PLAYER_LEVEL || !attacker.canExecQte || skill.hitCount > 1) return;
  const int round = battle_.round.getCurRound();
  // A further blow in the same round at the same target lengthens the combo; the fifth step ends
  // the reaction.
  if (attacker.lastQteLeftRound == round && target.isSame(attacker.qteTarget)) {
    attacker.comboQte();
    if (attacker.qteComboCount >= COMBAT_QTE_MAX_COMBO) {
      attacker.exitQte();
      return;
    }
  }
  const int sections = skill.def.sections;
  // Leaves out targets that the skill is likely to fell anyway: 3 sections of 100 damage count as
  // 330 HP.
  if (target.isDie() || (sections > 1 && sections * damage * 1.1 >= target.curHp)) return;
  // A target last used in round 2 is free again in round 5. The second condition keeps a combo
  // counted above from being entered anew.
  if (round - target.lastQteRightRound < COMBAT_QTE_ROUND_PROTECT || attacker.lastQteLeftRound == round) return;
  if (attacker.forceType == ForceType::Right || target.forceType == ForceType::Left || skill.index > 2) return;
  if (battle_.isPvP() || isCombatTypeTrialBoss(battle_.combatType()) || !calcTriggerRate(attacker, target, skill))
    return;
  // The last enemy needs more than eight times the skill's damage in HP, or the reaction would
  // have little left to strike.
  if (battle_.getLivedHeroCount(ForceType::Right) <= 1 && sections * damage * 8 >= target.curHp) return;
  attacker.enterQte(target);
}

bool mxCombatQte::calcTriggerRate(const mxHero& attacker, const mxHero& target, const Skill& skill) {
  const auto beats = [](const mxHero& a, const mxHero& b) {  // STR beats INT beats VIT beats STR
    return a.record.heroType % 3 + 1 == b.record.heroType;
  };
  const double boss = target.hasBossState() ? 5 : 1;
  const double health = target.getHpPercent() <= 50 ? 5 : 2;
  const double counter = beats(attacker, target) ? 2 : beats(target, attacker) ? 0.5 : 1;
  const double bySkill = skill.index == 1 ? 2 : skill.index == 2 ? 1.5 : 1;
  // The product runs from 10 (1 x 2 x 0.5 x 1 x 10) to 1000 (5 x 5 x 2 x 2 x 10).
  return battle_.isSucceedRate(boss * health * counter * bySkill * 10);
}

void mxCombatQte::show(const mxHero& target, bool first) {
  visible_ = true;
  graded_ = false;
  shown_ = battle_.now();
  // The first ring lasts 2.2 seconds, later ones 1.2.
  factor_ = first ? FIRST_RING_FACTOR : 1;
  battle_.view.ring(&target, static_cast<Ticks>(RING_TIME * factor_ * TICKS_PER_SECOND));
}

void mxCombatQte::touched() {
  if (!visible_ || graded_) return;
  // Scaled back to the normal ring, so the grades keep their proportions: 1.1 s into a first ring
  // counts as 0.6 and is Great.
  const double time = (battle_.now() - shown_) / factor_ / TICKS_PER_SECOND;
  grade(time > PERFECT_FROM ? EQTEEval::Perfect : time > GREAT_FROM ? EQTEEval::Great : EQTEEval::Good);
}

void mxCombatQte::grade(EQTEEval eval) {
  graded_ = true;
  battle_.view.ringGraded(eval);
  if (eval > EQTEEval::Bad) battle_.view.shake();
  // With no hero in a reaction nobody takes the grade, so the darkened field is lit again here.
  if (mxHero* attacker = getQteAttack())
    attacker->setQteEval(eval);
  else if (battle_.dimmedFor())
    battle_.hideDark(*battle_.dimmedFor());
}

// A ring that nobody touches is lost when it closes.
void mxCombatQte::update() {
  if (!visible_ || battle_.now() - shown_ < RING_TIME * factor_ * TICKS_PER_SECOND) return;
  // A touched ring also stays until its time is up, but keeps its grade.
  if (!graded_) grade(EQTEEval::Bad);
  close();
}

void mxCombatQte::close() {
  if (std::exchange(visible_, false)) battle_.view.ring(nullptr, 0);
}
