// The course of a battle: the heroes run in, waves follow each other, and it ends.
#include "gamecore/combat/battle.h"

// The start sign, then a breath before the first round.
constexpr Ticks READY_START_TIME = 1.5_wall, FIRST_ROUND_DELAY = 0.7_s;

void Battle::setState(CombatState next) {
  state = next;
  view.combatState(next);
}

void Battle::enterWave(ForceType side) {
  for (mxHero* hero : getHeros(side)) hero->setCurrState(HeroState::Enter);
  view.sound("audio/sound/dw_move.mp3");
}

// Both legends help and hinder every hero.
void Battle::execInitPassiveSkill(ForceType side) {
  for (mxHero* hero : getHeros(side))
    for (mxCombatPlayer* other : {&left, &right}) other->legend.execInitPassiveSkill(*hero);
}

bool Battle::isAllReadyFight() {
  bool ready = true;
  forEachHero([&ready](mxHero& hero) { ready = ready && (hero.isReadyFight || hero.isDie()); });
  return ready;
}

void Battle::updateReady() {
  if (!isAllReadyFight()) return;
  roundsStart_ = now() + READY_START_TIME + FIRST_ROUND_DELAY;
  setState(CombatState::Fight);
}

void Battle::updateFight() {
  if (!round.isStarted()) {
    if (now() < roundsStart_) return;
    round.start();
  }
  if (isRoundTrial() && isOver()) return finish();
  // Where nobody fights his last wave yet, the rounds limit the player's waves.
  if (round.getCurRound() > round.getMaxRound() && !left.isLastSection()) return gotoNextSection(ForceType::Left);
  if (left.needNextSection())
    gotoNextSection(ForceType::Left);
  else if (right.needNextSection())
    gotoNextSection(ForceType::Right);
  if (isOver()) {
    if (!offersReborn()) finish();
  } else if (subState == FightSubState::Fight) {
    round.update();
  } else if (isAllReadyFight()) {
    subState = FightSubState::Fight;
  }
}

bool Battle::isOver() { return round.isTimeOver() || left.isOver() || right.isOver(); }

void Battle::gotoNextSection(ForceType side) {
  if (subState == FightSubState::NextSection) return;
  subState = FightSubState::NextSection;
  gatherEnergyBalls();
  if (dimmedFor_) hideDark(*dimmedFor_);
  player(side).gotoNextSection();
  for (mxHero* hero : getHeros(getFlipForceType(side))) hero->clearHeroAddedProperty();
  execInitPassiveSkill(side);
  enterWave(side);
  round.resetSection();
}

// ---- A second life against the world's boss ----

bool Battle::offersReborn() {
  if (!record.CanReborn || reborn_ != Reborn::No || combatType() != COMBAT_TYPE_WORLDBOSS) return false;
  reborn_ = Reborn::Offered;
  view.rebornOffered();
  return true;
}

void Battle::answerReborn(bool accepted) {
  reborn_ = Reborn::Used;
  if (accepted)
    left.reborn();
  else
    finish();
}

// The result is that of this moment. Nothing runs afterwards, so nobody may be left in the middle of something.
void Battle::finish() {
  gatherEnergyBalls();
  result_ = judge();
  setState(CombatState::Finish);
  buffs.update();
  qte.close();
  left.legend.end();
  right.legend.end();
  forEachHero([](mxHero& hero) {
    hero.standDown();
    if (hero.isDie()) hero.setCurrState(HeroState::Die);
  });
}

void Battle::celebrate() {
  const ForceType winner = result().Result > 0 ? ForceType::Left : ForceType::Right;
  for (mxHero* hero : getHeros(winner))
    if (!hero->isDie()) hero->setCurrState(HeroState::Win);
}
