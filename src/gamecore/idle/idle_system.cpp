/*
 * Runs an endless fight of the player's team against waves of enemies, broken now and then by a
 * charge. Ready turns into Fight when both sides have set out, and in Fight a wave that is wholly
 * gone makes room for the next. A charge empties the right side and ends in Fight again, where the
 * empty side brings on a new wave. The heroes call back for targets, damage, numbers and gold.
 * start has to fill the sides first.
 */
#include "gamecore/idle/idle_system.h"

#include <algorithm>

#include "engine/label.h"
#include "engine/lists.h"
#include "engine/sprite.h"
#include "gamebase/audio_system.h"
#include "gamebase/guide.h"
#include "gamebase/layout.h"
#include "gamebase/screen_fit.h"
#include "gamebase/ui_animation.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/player/self_role.h"

namespace {
constexpr int kCriticalRate = 150;  // per mille
constexpr int kChargeEffect = 3002, kRunOverEffect = 3003;
constexpr float kHitEffectScale = 0.8f;
constexpr float kRunOverAt = 130;
constexpr float kTalkTime = 5, kTalkPause = 10;
constexpr float kSkyline = IDLE_LINE_1_POS_Y + 180;      // above all heads
constexpr float kTalkMargin = 8, kTalkMarginAbove = 30;  // there hangs the curtain's fringe
constexpr float kShoulders = 80;
constexpr float kTailReach = 30, kTailOverlap = 5;  // from the bubble's ends; over its edge
constexpr Vec2 kGoldSource{0, 100};                 // above the feet

// True for an empty side as well; the first wave after a charge depends on that.
bool isAll(const qnIdleSystem::Side& side, bool qnIdleHero::*flag) {
  return std::ranges::all_of(side, [flag](const auto& hero) { return (*hero).*flag; });
}

void putInto(const qnIdleSystem::Side& side, IdleHeroState state) {
  for (const auto& hero : side) hero->setCurrState(state);
}

// Units that the tables don't know stay away.
std::vector<const HeroRow*> knownUnits(const std::vector<int>& templateIds) {
  std::vector<const HeroRow*> units;
  for (const int id : templateIds)
    if (const HeroRow* const unit = mxHeroTable.getRecord(id)) units.push_back(unit);
  return units;
}
}  // namespace

// The tail lies above the bubble, to cover its edge. The bubble hangs from the middle of its lower
// edge and the tail from its upper one, which placeBubble and pointTail count on.
qnIdleSystem::qnIdleSystem(IdleHost& host, Node& field, Node& goldNode)
    : host_(host),
      field_(field),
      batchGold_(goldNode.add(make<qnBatchGold>())),
      talk_(goldNode.add(loadLayoutNode("idle_talk"), 1)),
      tail_(goldNode.add(make<Sprite>("parts/bubble_tail"), 2)) {
  talk_.anchor = {0.5f, 0};
  tail_.anchor = {0.5f, 1};
  talk_.visible = tail_.visible = false;
}

// A chapter that the table doesn't know gets the last row, so the table must not be empty.
const IdleChapterRow& qnIdleSystem::chapter() const {
  const IdleChapterRow* const current = mxIdleChapterTable.getRecord(g_Self->kIdleHandler->getCurChapterId());
  return current ? *current : mxIdleChapterTable.records.back();
}

void qnIdleSystem::start() {
  // First, because it sets the state to Fight and runs the waiting callback; Ready has to be set
  // after that.
  endSweep();
  refreshOwnHeros();
  refreshWave();
  state_ = IdleState::Ready;
  isMoving_ = false;
}

void qnIdleSystem::update(float seconds) {
  if (state_ == IdleState::Ready && isAll(left_, &qnIdleHero::isShowOk) && isAll(right_, &qnIdleHero::isShowOk)) {
    state_ = IdleState::Fight;
    isMoving_ = true;
  }
  if (state_ == IdleState::Fight) updateFight();
  if (state_ == IdleState::Sweep) updateSweep(seconds);
  effectSystem_.update(seconds);
  batchGold_.update(seconds);
  // The sides are walked here, so nothing that a hero calls back may refill them. Waves are
  // replaced before this, in updateFight.
  for (const Side* side : {&left_, &right_})
    for (const auto& hero : *side) hero->update(seconds);
  updateTalk(seconds);
}

float qnIdleSystem::sceneMoveSpeed() const {
  return state_ == IdleState::Sweep ? IDLE_SCENE_MOVE_SPEED_SWEEP : isMoving_ ? IDLE_SCENE_MOVE_SPEED : 0;
}

// ---- The sides ----

void qnIdleSystem::clearHeros(Side& side) {
  for (const auto& hero : side) {
    // talker_ is a bare pointer and must be let go before its hero is.
    if (talker_ == hero.get()) hideBubble();
    effectSystem_.removeByHero(*hero);
    hero->remove();
  }
  side.clear();
}

// Those who fight at close quarters stand in front.
void qnIdleSystem::fill(Side& side, ForceType forceType, std::vector<const HeroRow*> heroes) {
  clearHeros(side);
  // Sorted before the cut, so shooters are the first to be left out: of 3 who run and 4 who shoot,
  // the last 2 shooters stay away. Equals keep their order.
  std::ranges::stable_sort(heroes, {}, [](const HeroRow* hero) { return attackRange(*hero); });
  heroes.resize(std::min<size_t>(heroes.size(), kIdleSideSize));
  for (const HeroRow* const hero : heroes) {
    const HeroInfo* const owned = forceType == ForceType::Left ? ownHero(hero->id) : nullptr;
    // The look that the player's hero wears wins over the table's; 0 means that he wears none.
    const int avatarId = owned && owned->HeroBaseInfo.AvatarId != 0 ? owned->HeroBaseInfo.AvatarId : hero->avatarId;
    // The size is read before the hero is added, so places count from 1.
    field_.addChild(side.emplace_back(make<qnIdleHero>(*this, forceType, *hero, avatarId, int(side.size()) + 1)));
  }
}

// Builds the team anew, and it runs in from the left. If an enemy of the present wave has fallen
// already, the newcomers join only with the next wave.
void qnIdleSystem::refreshOwnHeros() {
  std::vector<int> team;
  for (const HeroInfo* const hero : g_Self->kFormation->getWorkingHero()) team.push_back(hero->HeroBaseInfo.TemplateId);
  fill(left_, ForceType::Left, knownUnits(team));
}

void qnIdleSystem::refreshWave() {
  // Waves go 2, 3, 5 and 2 again. One is smaller when the chapter names fewer known enemies.
  lastNpcCount_ = lastNpcCount_ == 2 ? 3 : lastNpcCount_ == 3 ? 5 : 2;
  std::vector<const HeroRow*> enemies = knownUnits(chapter().idleEnemy);
  enemies.resize(std::min(enemies.size(), lastNpcCount_));
  fill(right_, ForceType::Right, std::move(enemies));
}

// ---- The fight ----

void qnIdleSystem::updateFight() {
  // Waits until the last one has faded, not just fallen. The emptied side after a charge passes at
  // once.
  if (isAll(right_, &qnIdleHero::isRealDied)) {
    refreshWave();
    putInto(left_, IdleHeroState::MoveForward);
    isMoving_ = true;
  }
  if (isAllNpcInFight()) isMoving_ = false;
}

bool qnIdleSystem::isAllNpcInFight() const {
  // all_of is true for an empty side, which would send the heroes searching with nobody there. One
  // fallen enemy is enough to make the answer false.
  return !right_.empty() &&
         std::ranges::all_of(right_, [](const auto& enemy) { return enemy->getCurrStateId() == IdleHeroState::Fight; });
}

// Finds the dying too, until their wave is replaced; a hero learns of such a death when his own
// blow lands.
qnIdleHero* qnIdleSystem::getEnemy(int gid) const {
  const auto found = findIn(right_, gid, [](const auto& enemy) { return enemy->gid; });
  return found ? found->get() : nullptr;
}

const qnIdleHero* qnIdleSystem::findTarget(const qnIdleHero& seeker) const {
  const auto best = std::ranges::min_element(right_, {}, [&](const auto& enemy) {
    const bool isTaken = std::ranges::any_of(left_, [&](const auto& own) { return own->targetUniqueId == enemy->gid; });
    // Compared from left to right, false before true: the living first, then those whom nobody has
    // chosen, then the nearest. A free enemy 300 pixels away is preferred to a taken one at 100.
    return std::tuple(enemy->isDie(), isTaken, (enemy->position - seeker.position).length());
  });
  // A dead one comes out best only when all are dead.
  return best == right_.end() || (*best)->isDie() ? nullptr : best->get();
}

void qnIdleSystem::calcDamage(const qnIdleHero& attacker, qnIdleHero& target) {
  const bool critical = random.range(1, 1000) <= kCriticalRate;
  // Rounded up before it is doubled: with a damage of 100, a plain blow does 98 to 102 and a
  // critical one twice its rounded value.
  const double damage = std::ceil(chapter().damageShow * (0.98 + 0.04 * random.fraction())) * (critical ? 2 : 1);
  target.addHp(attacker, -damage, critical);
  // The fight goes on behind other screens, and only its effects and sounds are left out.
  if (!host_.isInFront()) return;
  if (const HeroSkillRow* const skill = mxHeroSkillTable.getRecord(attacker.heroRecord.skillId0))
    effectSystem_.createInstantEffect(target, skill->hitEffectId, kHitEffectScale);
  if (const HeroSoundRow* const sound = mxHeroAvatarSoundTable.getAttackSoundRecord(attacker.getAvatarId(), 0))
    g_Audio.playSound(sound->attackSound);
}

void qnIdleSystem::showBubble(const qnIdleHero& hero, ECombatBubble kind, double value) {
  host_.showBubble(hero.overHead(), kind, value);
}

// Behind another screen a fall gives a single coin without a sound. The coins gather at the chest,
// from where emitGold later starts.
void qnIdleSystem::dropGold(const qnIdleHero& fallen) {
  const auto haul = !host_.isInFront() ? qnBatchGold::Haul::Unseen
                    : fallen.isBoss()  ? qnBatchGold::Haul::Boss
                                       : qnBatchGold::Haul::Soldier;
  batchGold_.emitFallGold(haul, inShower(fallen.position + kGoldSource), inShower(fallen.position),
                          batchGold_.localOf(host_.chestPlace()));
}

void qnIdleSystem::emitGold(std::function<void()> onArrival) {
  batchGold_.emitGold(batchGold_.localOf(host_.chestPlace()), batchGold_.localOf(host_.goldIconPlace()),
                      std::move(onArrival));
}

// ---- The charge ----

void qnIdleSystem::sweep(std::function<void()> then) {
  // Someone may still wait for the charge under way, so his callback runs now instead of being
  // lost. It is taken out first, so it can't run twice.
  if (const auto earlier = std::exchange(afterSweep_, nullptr)) earlier();
  afterSweep_ = std::move(then);
  // A charge that is already running goes on as it is; only its callback has changed.
  if (std::exchange(state_, IdleState::Sweep) == IdleState::Sweep) return;
  clearHeros(right_);
  hideBubble();
  putInto(left_, IdleHeroState::Sweep);
  createSweepAvatars();
}

// The last one is the first once more.
void qnIdleSystem::createSweepAvatars() {
  const std::vector<const HeroRow*> enemies = knownUnits(chapter().idleEnemy);
  for (size_t i = 0; i < kIdleSideSize && !enemies.empty(); ++i) {
    Node& avatar = field_.add(sweepAvatars_.emplace_back(make<Node>()));
    // With three known enemies the five figures are 0, 1, 2, 0 and 0.
    addIdleFigure(avatar, ForceType::Right, enemies[i + 1 < kIdleSideSize ? i % enemies.size() : 0]->avatarId);
    // At 900 pixels a second the first is run over after about 0.86 seconds and the fifth, from
    // 2500, after about 2.6.
    avatar.position = {900 + 400 * float(i), IDLE_LINE_3_POS_Y};
  }
}

void qnIdleSystem::leadCharge(const qnIdleHero& first) { effectSystem_.createInstantEffect(first, kChargeEffect); }

void qnIdleSystem::updateSweep(float seconds) {
  // runOver is called in the midst of the erasing, so it must leave this list alone.
  std::erase_if(sweepAvatars_, [=, this](const Ref<Node>& avatar) {
    avatar->position.x -= IDLE_SCENE_MOVE_SPEED_SWEEP * seconds;
    if (avatar->position.x > kRunOverAt) return false;
    runOver({kRunOverAt, avatar->position.y});
    avatar->remove();
    return true;
  });
  // Also ends a charge for which no enemy was known, at its first frame.
  if (sweepAvatars_.empty()) endSweep();
}

void qnIdleSystem::runOver(Vec2 place) {
  const Vec2 aside{float(random.range(250, 400) * getRandomDir(random)), 0};
  // These coins skip the chest and fly straight to the gold icon.
  batchGold_.emitFallGold(qnBatchGold::Haul::Sweep, inShower(place + kGoldSource), inShower(place + aside),
                          batchGold_.localOf(host_.goldIconPlace()));
  // The burst and the number below are both made through a hero, so an empty team shows neither.
  if (left_.empty()) return;
  if (Node* const burst = effectSystem_.createInstantEffect(*left_.front(), kRunOverEffect)) {
    // The effect was placed at the leader's bone; it belongs where the figure was hit.
    burst->position = place + kGoldSource;
    burst->rotation = float(random.range(0, 360));
  }
  // For show only, 4 to 5 times the chapter's damage; nobody loses health by it.
  showBubble(*left_.front(), ECombatBubble::WeakedDecHp,
             std::ceil(chapter().damageShow * random.range(400, 500) / 100.));
}

void qnIdleSystem::endSweep() {
  if (state_ != IdleState::Sweep) return;
  state_ = IdleState::Fight;
  for (const auto& avatar : std::exchange(sweepAvatars_, {})) avatar->remove();
  if (!left_.empty()) effectSystem_.removeByEffectId(*left_.front(), kChargeEffect);
  // Last, when the state and the figures are cleared away, so that the callback may start another
  // charge.
  if (const auto then = std::exchange(afterSweep_, nullptr)) then();
}

// ---- Now and then one of the team has something to say ----

// In the sky, so that nothing lies over the fight, and whole on the part of the stage that every screen shows.
void qnIdleSystem::placeBubble() {
  const Size paper = talk_.at("paper").size;
  // How far the bubble's middle may move to either side before its edge passes the margin.
  const float room = mxLayout::DESIGN_WIDTH / 2 - kTalkMargin - paper.w / 2;
  // His place in the formation counts, not where he is just now, so the bubble doesn't depend on
  // how far he has run.
  const float x = std::clamp(getIdleHeroPos(ForceType::Left, talker_->formationIndex).x, -room, room);
  const float top = field_.parent()->size.h - field_.position.y - kTalkMarginAbove;
  // The lower edge is at the skyline, or deeper if a tall bubble would otherwise reach over the
  // top margin.
  talk_.position = talk_.parent()->localOf(field_.worldOf({x, std::min(kSkyline, top - paper.h)}));
  pointTail();
}

// He runs on, his words stay where they are read.
void qnIdleSystem::pointTail() {
  const float reach = talk_.at("paper").size.w / 2 - kTailReach;
  const float x = tail_.parent()->localOf(field_.worldOf(talker_->position)).x;
  // Follows him only as far as 30 pixels from the bubble's ends, so it never hangs beside the
  // paper.
  tail_.position = {std::clamp(x, talk_.position.x - reach, talk_.position.x + reach), talk_.position.y + kTailOverlap};
}

// Otherwise the tail would point at whoever stands behind him.
bool qnIdleSystem::hasSkyAbove(const qnIdleHero& hero) const {
  // A greater y is further back. Only those less than 80 pixels to the side are in the way.
  return std::ranges::none_of(left_, [&hero](const auto& other) {
    return other->position.y > hero.position.y && std::abs(other->position.x - hero.position.x) < kShoulders;
  });
}

// They are silent while a guide has something to say.
void qnIdleSystem::updateTalk(float seconds) {
  // Restarts the pause in each frame, so a full 10 seconds pass after the guide is done.
  if (g_Guide->isGuiding()) return hideBubble();
  if (talker_) pointTail();
  // One countdown serves both the time of a bubble and the pause after it. When it has run out and
  // the hero picked below can't speak, it isn't set again, so the next frame tries another pick.
  if ((talkWait_ -= seconds) > 0 || left_.empty()) return;
  if (talker_) return hideBubble();

  const qnIdleHero& hero = *oneOf(left_, random);
  if (hero.getCurrStateId() != IdleHeroState::Fight && hero.getCurrStateId() != IdleHeroState::MoveForward) return;
  if (field_.position.x + hero.position.x < 0) return;  // he is still on his way to the stage
  if (!hasSkyAbove(hero)) return;
  // His own words, or something worth knowing about battles.
  const IdleTalkRow* const hint = random.range(0, 1) == 0 ? mxIdleTalkTable.getRandomRecord() : nullptr;
  const std::string line = hint ? hint->desc.str() : mxHeroTable.getTalkString(hero.heroRecord.id, ETalkType::Click);
  if (line.empty()) return;
  talk_.at<Label>("lbText").setText(line);
  talk_.visible = tail_.visible = true;
  // placeBubble reads the size of the paper, so the layout has to settle around the new text
  // first; it reads talker_ as well.
  talk_.settle();
  talker_ = &hero;
  placeBubble();
  talkWait_ = kTalkTime;
}

void qnIdleSystem::hideBubble() {
  talk_.visible = tail_.visible = false;
  talker_ = nullptr;
  talkWait_ = kTalkPause;
}
