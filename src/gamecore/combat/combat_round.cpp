/*
 * Keeps the battle's clock and decides who acts next. start sets up the order of turns, and before
 * it update does nothing. update then takes a frame off the clock and, when nothing is running,
 * offers the move to the legends, then to big skills, then to the next turn or round. next_ walks
 * through order_, attacker_ is the hero whose turn it is, and redoHero_ goes before the rest.
 * isTimeOver tells when the rounds or the clock have run out.
 */
#include "gamecore/combat/combat_round.h"

#include "gamecore/combat/battle.h"
#include "gamecore/combat/skill.h"

namespace {
constexpr int REBORN_ROUNDS = 10;
constexpr double CLOCK = 300, LONGEST_CLOCK = 3600;  // seconds
}  // namespace

void mxCombatRound::setMaxRound(int maxRound, double seconds) {
  maxRound_ = std::max(maxRound, 1);
  // Counted in frames, 60 a second: 300 seconds make 18000. NaN is caught first, because clamp
  // would let it through to the cast.
  countDown_ = static_cast<int>(std::clamp(std::isnan(seconds) ? CLOCK : seconds, 0.0, LONGEST_CLOCK) * 60);
}

// accumRound_ and the clock are left alone, so they run on from wave to wave.
void mxCombatRound::resetRound(int maxRound) {
  maxRound_ = maxRound;
  curRound_ = 0;
  next_ = 0;
  attacker_ = redoHero_ = nullptr;
  needRefresh_ = false;
}

void mxCombatRound::start() {
  started_ = true;
  startRound();
}
// A change of waves costs one frame of the clock, so that waves without heroes come to an end, too.
void mxCombatRound::resetSection() {
  --countDown_;
  resetRound(maxRound_);
  startRound();
}
void mxCombatRound::reborn() {
  // Must come first, since resetSection starts again with the maxRound_ it finds.
  setMaxRound(REBORN_ROUNDS, CLOCK);
  resetSection();
}

// ---- The order of turns ----

// The n-th hero of one side meets the n-th of the other; of equals the left one goes first.
void mxCombatRound::generateSeqTable() {
  order_.clear();
  const Heroes& left = battle_.left.heros;
  const Heroes& right = battle_.right.heros;
  for (size_t i = 0; i < std::max(left.size(), right.size()); ++i) {
    mxHero* ours = i < left.size() ? left[i] : nullptr;
    mxHero* theirs = i < right.size() ? right[i] : nullptr;
    // Speed counts only within a pair. Left speeds 10 and 20 against right 15 and 5 give right 1,
    // left 1, left 2, right 2.
    if (ours && theirs && ours->speed() < theirs->speed()) std::swap(ours, theirs);
    if (ours) order_.push_back(ours);
    if (theirs) order_.push_back(theirs);
  }
}

mxHero* mxCombatRound::getCurRoundAttackHero() {
  // next_ also moves past heroes who cannot act, so one who is revived later in the round has lost
  // his turn.
  while (next_ < order_.size())
    if (mxHero* hero = order_[next_++]; !hero->isDie() && !hero->isGone) return hero;
  return nullptr;
}

// ---- Rounds ----

void mxCombatRound::startRound() {
  generateSeqTable();
  curRound_ = 0;
  nextRound();
  battle_.forEachHero([this](mxHero& hero) {
    if (!hero.is(EBuff::Mowen40015)) return;
    battle_.view.mowen(hero, EBuff::Mowen40015);
    hero.addMp(10);
  });
}

void mxCombatRound::nextRound() {
  // Leaves before the counters move, so a side without living heroes does not use up a round.
  if (battle_.left.isAllDied() || battle_.right.isAllDied()) return;
  ++accumRound_;
  ++curRound_;
  next_ = 0;
  attacker_ = nullptr;
  battle_.forEachHero([](mxHero& hero) { hero.clearRoundFlag(); });
  battle_.view.round(curRound_);
  battle_.buffs.newRound(curRound_);
  battle_.left.legend.newRound(curRound_);
  battle_.right.legend.newRound(curRound_);
  battle_.focus.newRound();
  battle_.forEachHero([](mxHero& hero) {
    if (hero.unit.newRound) hero.unit.newRound(hero);
  });
  // A requested new order is built only here, with next_ at 0; in mid-round it could repeat or
  // skip heroes.
  if (std::exchange(needRefresh_, false)) generateSeqTable();
}

void mxCombatRound::update() {
  if (!started_) return;
  // The clock runs during waits, too, so long skills cost time.
  --countDown_;
  if (isNeedWait()) return;
  // A reaction that nobody carries on is over: while it lasts its target cannot fall, nor a big skill begin.
  if (mxHero* hero = redoHero_ ? nullptr : battle_.qte.getQteAttack()) hero->exitQte();
  // If the left legend fires, the right one is not asked in this frame.
  if (battle_.left.legend.checkAutoExecBigSkill() || battle_.right.legend.checkAutoExecBigSkill()) return;
  if (updateCurrRoundBigSkill()) return;
  // Beyond maxRound_ no new round is opened.
  if (!curRoundIsOver() || curRound_ > maxRound_) {
    updateCurrRound();
  } else if (!battle_.left.isAllDied() && !battle_.right.isAllDied()) {
    // While a side is still falling there is no next round, and what lasts for rounds does not run out.
    battle_.buffs.roundOver();
    nextRound();
  }
}

// Of all heroes with full energy the one who has waited longest.
bool mxCombatRound::updateCurrRoundBigSkill() {
  mxHero* chosen = nullptr;
  battle_.forEachHero([&](mxHero& hero) {
    // Left heroes are picked here only when autoCombat is on.
    if (hero.curMp < mxHero::maxMp || (hero.forceType == ForceType::Left && !battle_.autoCombat)) return;
    if (hero.bigSkill && (!chosen || hero.lastMpFullTime > chosen->lastMpFullTime) && !hero.hasSkillExecing() &&
        hero.isCanExecBigSkill())
      chosen = &hero;
  });
  if (!chosen || !chosen->checkAndExecBigSkill()) return false;
  // Without an attacker curRoundIsOver no longer waits for his turn to end, and a pending extra
  // turn is dropped.
  attacker_ = redoHero_ = nullptr;
  return true;
}

bool mxCombatRound::isNeedWait() {
  if (battle_.qte.isVisible() || battle_.left.legend.isExecBigSkilling() || battle_.right.legend.isExecBigSkilling())
    return true;
  // An ordinary skill holds up the battle only for the hero whose turn it is; the states below
  // count for all heroes.
  bool busy = attacker_ && attacker_->hasSkillExecing();
  battle_.forEachHero([&busy](mxHero& hero) {
    busy = busy || hero.isReviving() || hero.isExecBigSkilling() || hero.isExecing(Trigger::Beattacked) ||
           hero.isExecing(Trigger::DeathAttack);
  });
  return busy;
}

// ---- Turns ----

bool mxCombatRound::checkHeroDieSkill() {
  for (ForceType side : {ForceType::Left, ForceType::Right}) {
    const Heroes& heros = battle_.getHeros(side);
    for (size_t i = 0; i < heros.size(); ++i) {
      if (!heros[i]->isDie()) continue;
      for (const auto& skill : heros[i]->skillList) {
        if (!skill->isNeedExecDeathSkill()) continue;
        skill->exec();
        // One lasting death skill at a time: the others wait for a later call, while those that
        // end at once let the search go on.
        if (skill->isActioning()) return true;
      }
    }
  }
  return false;
}

void mxCombatRound::updateCurrRound() {
  if (checkHeroDieSkill()) return;
  // The extra turn leaves next_ where it was, so the order then goes on with the hero who was due.
  if (redoHero_ && !redoHero_->isDie()) {
    attacker_ = std::exchange(redoHero_, nullptr);
    attacker_->roundBeginQteNormal();
  } else if (mxHero* next = getCurRoundAttackHero()) {
    attacker_ = next;
    next->roundBegin();
  }
}

bool mxCombatRound::curRoundIsOver() const {
  if (battle_.qte.isVisible() || (redoHero_ && !redoHero_->isDie())) return false;
  // The last hero has already moved next_ to the end when his turn begins, so his own end must be
  // awaited.
  if (attacker_ && !attacker_->roundEnded) return false;
  return battle_.left.isAllRealDied() || battle_.right.isAllRealDied() || next_ >= order_.size();
}

// ---- The end by time ----

bool mxCombatRound::isTimeOver() {
  if (countDown_ <= 0) return true;
  // These trials count rounds over all waves: with a limit of 20 and waves of 8 and 7 rounds, the
  // fifth round of the third wave is the last.
  if (battle_.isRoundTrial())
    return accumRound_ > maxRound_ || (accumRound_ == maxRound_ && (battle_.right.isAllRealDied() || curRoundIsOver()));
  // Elsewhere the limit holds within a wave, and only once a side is in its last section; before
  // that the clock alone can end the battle.
  if (battle_.left.isLastSection() || battle_.right.isLastSection())
    return curRound_ > maxRound_ || (curRound_ == maxRound_ && curRoundIsOver());
  return false;
}
