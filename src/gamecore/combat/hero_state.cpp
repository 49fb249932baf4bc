// Where a hero is in its life on the field, where it stands, and its part in the reaction ring.
#include "gamecore/combat/battle.h"
#include "gamecore/combat/formula.h"
#include "gamecore/combat/skill.h"

namespace {
constexpr int DIE_FRAMES = 37;  // 0.8 s of motion without HP, and a hero falls
constexpr Ticks REVIVE_LIMIT = 1.8_wall;
// Revivals are timed by the clock on the wall.
Ticks reviveTime(std::string_view sequence) { return std::min(sequenceTime(sequence) * 13 / 10, REVIVE_LIMIT); }
}  // namespace

// ---- States ----

void mxHero::setCurrState(HeroState next) {
  // updateState asks for Die again on each frame that a fallen hero lies there; without this check
  // its timer and animation would start over.
  if (next == state) return;
  if (state == HeroState::Die) leaveDeath();
  state = next;
  battle.view.heroState(*this, next);
  enterState();
}

void mxHero::enterState() {
  switch (state) {
    case HeroState::Enter: {
      const float away = 43.8f * static_cast<float>(battle.choices.range(9, 11));
      const Ticks run = 1.1_s + 0.1_s * battle.choices.range(0, 6);
      // The start lies behind its slot as seen from the enemy. The first move puts the hero there
      // at once, the second lets it run in.
      position = {fixPosition.x - towardsEnemy(forceType) * away, fixPosition.y};
      moveTo(position, 0);
      moveTo(fixPosition, run);
      stateUntil_ = battle.now() + run;
      battle.view.sequence(*this, ANIMATION_SEQUENCE_RUN, {}, 0);
      break;
    }
    case HeroState::Show:
      stateUntil_ = battle.now() + sequenceTime(showSequence) + 0.25_s;
      play(showSequence);
      execPassiveSkill(Trigger::InitShow);
      break;
    case HeroState::Die:
      diedEnd_ = false;
      stateUntil_ = battle.now() + sequenceTime(ANIMATION_SEQUENCE_DIE);
      battle.view.sequence(*this, ANIMATION_SEQUENCE_DIE, ANIMATION_SEQUENCE_DIE, 0);
      energy.clear();
      resume();
      break;
    case HeroState::Revive:
      stateUntil_ = battle.now() + reviveTime(reviveSequence);
      isRealDied = false;
      play(reviveSequence);
      resume();
      break;
    case HeroState::Fight:
      isReadyFight = true;
      break;
    case HeroState::Win:
      battle.view.sequence(*this, ANIMATION_SEQUENCE_WIN, {}, 0);
      break;
    default:
      break;
  }
}

void mxHero::updateState() {
  if (state == HeroState::Invalid) return;
  // The time matters only to the states named below; Fight and Win go on past it.
  if (battle.now() >= stateUntil_) {
    if (state == HeroState::Enter) {
      setCurrState(HeroState::Show);
    } else if (state == HeroState::Show || state == HeroState::Revive) {
      setCurrState(HeroState::Fight);
    } else if (state == HeroState::Die && !diedEnd_) {
      checkDiedEnd();
    }
  }
  // Any frame with HP starts the count anew, so a quick heal prevents the fall. For the target of
  // the ring the frames go on counting but the fall waits; if enough have passed, it comes on the
  // first update after the ring lets go.
  if (!isDie())
    dieFrames_ = 0;
  else if (++dieFrames_ >= DIE_FRAMES && battle.qte.getQteTarget() != this)
    setCurrState(HeroState::Die);
}

// A death counts once it has played out, or when a revival cuts it short.
void mxHero::checkDiedEnd() {
  // Set first, so that leaveDeath does not count the same death again.
  diedEnd_ = true;
  // HP can be set back without a change of state; then neither the battle nor the last attacker
  // gets a death counted.
  isRealDied = isDie();
  if (!isRealDied) return;
  battle.heroDied(*this);
  if (lastAttacker) ++lastAttacker->killStat;
}

void mxHero::leaveDeath() {
  if (!diedEnd_) checkDiedEnd();
  // Bonuses to maximum HP do not outlast a death: the hero revives with baseMaxHp.
  buffMaxHpAdd_ = 0;
  maxHp = baseMaxHp;
}

void mxHero::update() {
  updateState();
  updateRoundEndFlag();
  lastMpFullTime = curMp >= maxMp ? lastMpFullTime + 1 : 0;
}

void mxHero::standDown() {
  // The line is stopped before the pause is lifted, so that it does not run on.
  timeline.stop();
  resume();
  for (const auto& skill : skillList) skill->end();
  if (std::exchange(moving, false)) moveTo(fixPosition, 0);
  if (battle.dimmedFor() == this) battle.hideDark(*this);
}

void mxHero::clearHeroAddedProperty() {
  standDown();
  lastQteLeftRound = -100;
  qteEval = EQTEEval::Bad;
  qteComboCount = 0;
  qteTarget = nullptr;
  lastAttacker = nullptr;
}

void mxHero::leave() {
  // Comes first: from here on addHp, addMp and startLine refuse, also when the buffs and skills
  // that end below call them.
  isGone = true;
  timeline.stop();
  battle.clock.dropLoose(this);
  battle.buffs.removeHeroAllBuff(*this);
  for (const auto& skill : skillList) skill->end();
  battle.view.heroLeft(*this);
}

void mxHero::startLine(Ref<Line> line, Skill& source) {
  if (isGone) return;
  // Looked up before lineSource_ and the timeline are overwritten. A skill that follows its own
  // line with another one is not cut.
  Skill* cut = timeline.isRunning() && lineSource_ != &source ? lineSource_ : nullptr;
  lineSource_ = &source;
  battle.clock.play(timeline, std::move(line));
  if (!cut) return;
  moveTo(fixPosition, 0);
  moving = false;
  if (battle.dimmedFor() == this && !isQting()) battle.hideDark(*this);
  if (cut->isActioning()) cut->immediatelyEnd();
}

void mxHero::pause() {
  // Pauses do not nest: a second one is ignored, and a single resume lifts it.
  if (timeline.isPaused()) return;
  timeline.pause(battle.now());
  battle.view.heroPaused(*this, true);
}
void mxHero::resume() {
  if (!timeline.isPaused()) return;
  timeline.resume(battle.now());
  battle.view.heroPaused(*this, false);
}

// ---- Places and motions ----

void mxHero::moveTo(Vec2 to, Ticks time) {
  // position is the destination at once, and the time goes to the view alone. Whoever reads it
  // during a run gets the end of the run.
  position = to;
  battle.view.heroMoves(*this, to, time);
}

void mxHero::placeAt(int slot) {
  // slot() reads this, so isSame goes by the new slot from here on.
  detail.Index = slot;
  fixPosition = getCombatHeroPos(forceType, slot);
  moveTo(fixPosition, 0);
}

Vec2 mxHero::getBeattackPosition(const mxHero& attacker, int skillSeqIndex) const {
  const auto offset = static_cast<float>(getBeattackOffset(attacker.avatarId(), skillSeqIndex));
  return {position.x + towardsEnemy(forceType) * offset, position.y};
}

std::string_view mxHero::getIdleWeakSequence() const {
  // The first match wins: a mirrored hero looks weak even at full HP, and an idleSequence of its
  // own hides low HP.
  if (isMirrored()) return ANIMATION_SEQUENCE_WEAK;
  if (is(EBuff::ZhangchunhuaDark)) return ANIMATION_SEQUENCE_SKILL1_2;
  if (!idleSequence.empty()) return idleSequence;
  return is(EBuff::Hunmi) || getHpPercent() < 30 ? ANIMATION_SEQUENCE_WEAK : ANIMATION_SEQUENCE_IDLE;
}

void mxHero::play(std::string_view sequence, Ticks into) {
  battle.view.sequence(*this, sequence, getIdleWeakSequence(), into);
}
void mxHero::idle() {
  moving = false;
  if (!isDie()) battle.view.sequence(*this, getIdleWeakSequence(), {}, 0);
}

void mxHero::playBehit(int effectId, bool shake) {
  if (isExecBigSkilling() || is(EBuff::ZhangchunhuaDark) || is(EBuff::Yikong) || is(EBuff::ZuociSoul)) return;
  // A hit also lifts a pause.
  resume();
  play(behitSequence);
  if (effectId) battle.view.effect(*this, effectId, 0);
  if (shake) battle.view.shake();
}

// ---- The reaction ring ----

bool mxHero::isQting() const { return qteTarget && !isDie() && lastQteLeftRound == battle.round.getCurRound(); }

void mxHero::enterQte(mxHero& target) {
  // Both get the number of this round, and isQting holds only while that round lasts.
  lastQteLeftRound = target.lastQteRightRound = battle.round.getCurRound();
  qteComboCount = 1;
  qteEval = EQTEEval::Bad;
  qteTarget = &target;
  battle.qte.show(target, true);
  battle.showDark(*this);
}

void mxHero::comboQte() {
  // The ring opened by enterQte is number 1, so this shows number 2 and onwards, up to one below
  // the maximum.
  if (++qteComboCount < COMBAT_QTE_MAX_COMBO && qteTarget) battle.qte.show(*qteTarget, false);
}

// The field gets light again in any case.
void mxHero::setQteEval(EQTEEval eval) {
  if (isQting()) {
    qteEval = eval;
    // A better grade keeps target and grade for the redo; Bad forgets both.
    if (eval > EQTEEval::Bad)
      battle.round.setRedoHero(this);
    else
      exitQte();
  }
  battle.hideDark(*this);
}

void mxHero::exitQte() {
  // isQting turns false through the cleared target below, not through the round, which stays the
  // current one.
  lastQteLeftRound = battle.round.getCurRound();
  qteEval = EQTEEval::Bad;
  qteComboCount = 0;
  qteTarget = nullptr;
  battle.round.setRedoHero(nullptr);
}

double mxHero::getQteEvalDamage() const {
  // The grade is the index, so a new grade in EQTEEval needs a factor here. Index 2 turns 1000
  // damage into 1300.
  static constexpr double factors[] = {1, 1.1, 1.3, 1.5};
  return factors[static_cast<size_t>(qteEval)];
}
