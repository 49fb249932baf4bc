/*
 * Moves one fighter through his states. setCurrState does the work of entering a state and update
 * that of each frame; between them they share wait_, a countdown, and goal_, the end of a run. The
 * scene is asked for targets and deals the damage, which comes back to the one struck through
 * addHp and may send him into Die. When he has faded, isRealDied tells the scene.
 */
#include "gamecore/idle/idle_hero.h"

#include <algorithm>

#include "engine/progress_bar.h"
#include "engine/sprite.h"
#include "gamebase/known_row.h"
#include "gamebase/ui_animation.h"
#include "gamecore/hero/arms_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/idle/idle_system.h"
#include "gamecore/modes/idle_tables.h"

namespace {
constexpr float kDollScale = 0.65f;  // as in battle
constexpr float kRunSpeed = 400, kSearchEvery = 0.25f, kShortestRecovery = 0.1f;
constexpr float kUsualReach = 90;  // nobody stands inside his target
constexpr float kFadeOut = 0.125f, kGone = 0.125f;

ECombatBubble bubbleOf(bool countered, bool critical) {
  using Kind = ECombatBubble;
  if (countered) return critical ? Kind::WeakedViolentDecHp : Kind::WeakedDecHp;
  return critical ? Kind::NormalViolentDecHp : Kind::NormalDecHp;
}

// The table counts frames, 30 to the second: frame 12 is 0.4 seconds.
float idleHitTime(const HeroAvatarRow& avatar) {
  return avatar.idleHitFrame > 0 ? float(avatar.idleHitFrame) / 30 : 0.5f;
}
}  // namespace

// Only the figure is mirrored, not its holder, so a health bar added to the holder keeps its
// direction.
mxUIAnimation& addIdleFigure(Node& holder, ForceType side, int avatarId) {
  holder.scale = {IDLE_HERO_SCALE, IDLE_HERO_SCALE};
  holder.add(make<Sprite>("image/qn_combat/yingzi.png", Size{104, 30}));
  mxUIAnimation& figure = holder.add(createUIAnimation());
  figure.refreshAvatarId(avatarId);
  figure.scale = {towardsEnemy(side) * kDollScale, kDollScale};
  figure.setAnimation(ANIMATION_SEQUENCE_IDLE, true);
  return figure;
}

// Health is 1.125 to 4.5 times the chapter's damage. As a plain blow does about 0.98 to 1.02 times
// that damage, the weakest fall to two plain blows or one critical.
qnIdleHero::qnIdleHero(qnIdleSystem& scene, ForceType side, const HeroRow& hero, int avatarId, int index)
    : gid(scene.nextGid()),
      forceType(side),
      formationIndex(index),
      heroRecord(hero),
      maxHp(scene.chapter().damageShow * scene.random.range(1, 4) * 1.125),
      scene_(scene),
      avatarRecord_(knownRow(mxHeroAvatarTable.getRecord(avatarId))),
      anim_(addIdleFigure(*this, side, avatarId)) {
  if (!isOwn()) {
    hud_ = &add(make<ProgressBar>("kit/bar_fill_red", FillFrom::Right));
    hud_->setGround("kit/bar_back");
    hud_->padding = {3, 3, 3, 3};
    hud_->place().width = 84;
    hud_->place().height = 16;
    hud_->anchor = {0.5f, 0};
    hud_->position = {0, float(avatarRecord_.hudOffsetY) * kDollScale - 12};
  }
  // Called directly, because state_ is Show already and setCurrState would do nothing.
  enterShow();
}

int qnIdleHero::getAvatarId() const { return avatarRecord_.avatarId; }

Vec2 qnIdleHero::overHead() const { return toParent() * Vec2{0, float(avatarRecord_.hudOffsetY) * kDollScale}; }

// From the figure's space to the hero's, then to the scene's. Without a skeleton or such a bone, a
// point 60 above the figure's origin stands in.
Vec2 qnIdleHero::bonePlace(std::string_view bone) const {
  const auto found = anim_.skeleton() ? anim_.skeleton()->findBone(bone) : std::nullopt;
  return toParent() * (anim_.toParent() * (found ? found->position : Vec2{0, 60}));
}

// ---- States ----

void qnIdleHero::setCurrState(IdleHeroState state) {
  // Entering the present state again does nothing, so a run or a death is not restarted. The new
  // state is stored first, as entering it may lead straight on to another.
  if (std::exchange(state_, state) == state) return;
  switch (state) {
    case IdleHeroState::Show:
      return enterShow();
    case IdleHeroState::MoveForward:
      return runTo(getIdleHeroPos(forceType, formationIndex));
    case IdleHeroState::FocusTarget:
      targetUniqueId = 0;
      wait_ = kSearchEvery;
      // One who is still on his way runs on; one who was running on the spot stands still.
      if (!goal_ && anim_.curSequenceName() == ANIMATION_SEQUENCE_RUN)
        anim_.setAnimation(ANIMATION_SEQUENCE_IDLE, true);
      return;
    case IdleHeroState::Fight:
      // A shooter may find his target before he reaches his place; he then stops where he is.
      goal_.reset();
      killTarget_ = false;
      wait_ = 0;
      return swing();
    case IdleHeroState::Die:
      return enterDie();
    case IdleHeroState::Sweep:
      return runTo(getIdleSweepHeroPos(formationIndex), 2);
  }
}

void qnIdleHero::update(float seconds) {
  switch (state_) {
    case IdleHeroState::Show:
      // Stays true afterwards, as only this state writes it. The scene waits for it on both sides.
      isShowOk = hasWaited(seconds);
      if (isShowOk) setCurrState(IdleHeroState::MoveForward);
      break;
    // hasArrived also does the moving, so it must come first in the test, or the player's heroes
    // would stand still.
    case IdleHeroState::MoveForward:
      // The player's heroes run on the spot until the whole wave is there.
      if (hasArrived(seconds) && !isOwn()) setCurrState(IdleHeroState::Fight);
      if (isOwn() && scene_.isAllNpcInFight()) setCurrState(IdleHeroState::FocusTarget);
      break;
    case IdleHeroState::FocusTarget:
      search(seconds);
      break;
    case IdleHeroState::Fight:
      fight(seconds);
      break;
    case IdleHeroState::Die:
      fade(seconds);
      break;
    case IdleHeroState::Sweep:
      if (hasArrived(seconds) && formationIndex == 1) scene_.leadCharge(*this);
      break;
  }
  // Lower on the screen means further in front. At y = 254 the first part gives 78464, at y = 454
  // only 65664. The extra million puts the player's heroes before all enemies, yet still below the
  // effects.
  setZ(int(std::ceil((1480 - position.y) * 64 + position.x)) + (isOwn() ? 1'000'000 : 0));
}

bool qnIdleHero::hasWaited(float seconds) { return (wait_ -= seconds) <= 0; }

// The player's heroes begin 440 to 520 pixels left of their places, enemies 1090 to 1110 to the
// right, and all set out after 0.15 to 0.3 seconds.
void qnIdleHero::enterShow() {
  Random& random = scene_.random;
  const int away = isOwn() ? -40 * random.range(11, 13) : 1000 + 10 * random.range(9, 11);
  position = getIdleHeroPos(forceType, formationIndex) + Vec2{float(away), 0};
  wait_ = float(random.range(15, 30)) / 100;
  opacity = 0;
  run(fadeTo(0.5f, 1));
}

// ---- Running ----

void qnIdleHero::runTo(Vec2 goal, float legs) {
  goal_ = goal;
  anim_.setAnimation(ANIMATION_SEQUENCE_RUN, true, legs);
}

bool qnIdleHero::hasArrived(float seconds) {
  if (!goal_) return false;
  const Vec2 way = *goal_ - position;
  const float step = kRunSpeed * seconds;
  // A way of length 0 never gets in here, so there is no division by zero. A last step that is too
  // long ends exactly on the goal.
  if (step < way.length()) {
    position += way * (step / way.length());
    return false;
  }
  position = *std::exchange(goal_, std::nullopt);
  return true;
}

void qnIdleHero::search(float seconds) {
  if (hasArrived(seconds)) {
    anim_.setAnimation(ANIMATION_SEQUENCE_IDLE, true);
    // Without a target he has only reached his own place, and goes on searching.
    if (targetUniqueId != 0) return setCurrState(IdleHeroState::Fight);
  }
  if (targetUniqueId == 0 && hasWaited(seconds)) focusTarget();
}

void qnIdleHero::focusTarget() {
  wait_ = kSearchEvery;
  const qnIdleHero* const target = scene_.findTarget(*this);
  if (!target) return;
  // From now on findTarget counts this enemy as taken when the others search.
  targetUniqueId = target->gid;
  if (attackRange(heroRecord) == EIdleAttackType::Normal) return runTo(target->getBeattackPosition(*this));
  setCurrState(IdleHeroState::Fight);
}

// Those who share a target stand a little apart.
Vec2 qnIdleHero::getBeattackPosition(const qnIdleHero& attacker) const {
  // Avatar 2013 has 80 in the table and still stops at 90; avatar 1002 stops at 150.
  const float reach = std::max(kUsualReach, float(getIdleBeattackOffset(attacker.getAvatarId(), 0)));
  // Attackers from places 1 to 5 stand 24, 12, 0, -12 and -24 pixels off the target's height.
  return position + Vec2{towardsEnemy(forceType) * reach, 12 * float(3 - attacker.formationIndex)};
}

// ---- Fighting ----

void qnIdleHero::swing() {
  if (isOwn() && (killTarget_ || !scene_.getEnemy(targetUniqueId))) return setCurrState(IdleHeroState::FocusTarget);
  const float length = anim_.playAnimationOnce(ANIMATION_SEQUENCE_PHYATTACK, ANIMATION_SEQUENCE_IDLE).duration;
  blowIsDue_ = isOwn();
  // The player's heroes wait for the moment of the hit. Enemies have no blow to deal, so they wait
  // out the swing and another second.
  wait_ = isOwn() ? idleHitTime(avatarRecord_) : std::max(length, kShortestRecovery) + 1;
}

// Two waits take turns: from the swing to its blow, then from the blow to the next swing.
// blowIsDue_ tells which one has just ended.
void qnIdleHero::fight(float seconds) {
  if (!hasWaited(seconds)) return;
  if (!std::exchange(blowIsDue_, false)) return swing();
  // Looked up by number each time, since the wave may have been replaced since the swing.
  if (qnIdleHero* const target = scene_.getEnemy(targetUniqueId)) {
    scene_.calcDamage(*this, *target);
    killTarget_ = target->isDie();
  }
  // A swing of 1 second that hits at 0.4 leaves 0.5 for recovery.
  const float rest = anim_.getAnimDuration(ANIMATION_SEQUENCE_PHYATTACK) - 0.1f - idleHitTime(avatarRecord_);
  wait_ = std::max(rest, kShortestRecovery);
}

void qnIdleHero::addHp(const qnIdleHero& attacker, double change, bool critical) {
  curHp += change;
  const bool countered = mxArmsTable.isWeaked(attacker.heroRecord.armsType, heroRecord.armsType);
  scene_.showBubble(*this, bubbleOf(countered, critical), change);
  // Further blows on a dying hero end here without effect, so he drops his gold only once.
  if (isDie()) return setCurrState(IdleHeroState::Die);
  // Rounded up, so the bar is not empty while he lives: 0.4 percent shows as 1.
  if (hud_) hud_->setPercentage(float(std::ceil(curHp * 100 / maxHp)), 0.1f);
  anim_.playAnimationOnce(ANIMATION_SEQUENCE_BEHIT, ANIMATION_SEQUENCE_IDLE);
}

void qnIdleHero::enterDie() {
  if (hud_) hud_->visible = false;
  // A fade-in that still runs would compete with fade for the opacity.
  stopActions();
  anim_.setAnimation(ANIMATION_SEQUENCE_DIE);
  wait_ = anim_.getAnimDuration(ANIMATION_SEQUENCE_DIE) + kFadeOut + kGone;
  scene_.dropGold(*this);
}

void qnIdleHero::fade(float seconds) {
  isRealDied = hasWaited(seconds);
  // Full until 0.25 seconds are left, 0 from 0.125 on; he then stays unseen for the rest before he
  // counts as gone.
  opacity = std::clamp((wait_ - kGone) / kFadeOut, 0.f, 1.f);
}
