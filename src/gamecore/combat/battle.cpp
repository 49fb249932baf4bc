/*
 * Runs a battle in frames of equal length, however much time the caller hands over at once. The
 * constructor fills both sides and lets them run in; each step then takes the touches that are
 * due, moves the clock, updates the sides, the ring, the buffs and the dimming, then the course of
 * the fight, and last the energy balls. A new touch goes into the record instead of acting at
 * once, so a live fight and its replay take the same path.
 */
#include "gamecore/combat/battle.h"

#include "gamecore/combat/skill.h"

namespace {
constexpr int DIM_FRAMES = 6 * 60, LEGEND_DIM_FRAMES = 8 * 60;
constexpr double BALL_ENERGY = 10;
constexpr Ticks BALL_TIME = 40_f * 13 / 10;

BattleView& silent() {
  static BattleView view;
  return view;
}

// Touches of a record come in any order.
BattleRecord ordered(BattleRecord record) {
  // Stable, so touches of the same frame keep the order in which they were given.
  std::ranges::stable_sort(record.Touches, {}, &BattleTouch::Frame);
  return record;
}
}  // namespace

// Both generators start from the same seed but run apart, so a shuffle does not shift the draws of
// the rules. The view is told of the battle before any state or hero reaches it.
Battle::Battle(BattleRecord from, const BattleTables& tables, BattleView* view)
    : record(ordered(std::move(from))),
      tables(tables),
      view(view ? *view : silent()),
      autoCombat(isPvP() || record.Auto),
      choices(static_cast<std::uint64_t>(record.Info.RandomSeed)),
      qte(*this),
      buffs(*this),
      round(*this),
      left(*this, ForceType::Left, record.Info.Self),
      right(*this, ForceType::Right, record.Info.Enemy),
      seeded_(static_cast<std::uint64_t>(record.Info.RandomSeed)) {
  round.setMaxRound(record.Info.MaxRound, record.Clock);
  this->view.begins(*this);
  setState(CombatState::VS);
  left.initHeros(1);
  right.initHeros(1);
  left.initServerBuff();
  right.initServerBuff();
  setState(CombatState::Ready);
  for (ForceType side : {ForceType::Left, ForceType::Right}) enterWave(side);
  for (ForceType side : {ForceType::Left, ForceType::Right}) execInitPassiveSkill(side);
}
// The view is called once more here, so it must outlive the battle.
Battle::~Battle() { view.ends(); }

// ---- Time ----

void Battle::advance(Ticks time) {
  // What is left over waits for the next call: two and a half frames make two steps and keep half
  // a frame.
  for (spent_ += time; spent_ >= FRAME_TICKS && !isFinished(); spent_ -= FRAME_TICKS) step();
}

void Battle::fight() {
  while (!isFinished()) {
    step();
    // While the offer is open, step() returns early and the state stays as it is. Without this
    // refusal the loop would never end once the touches are used up.
    if (reborn_ == Reborn::Offered && nextTouch_ == record.Touches.size()) answerReborn(false);
  }
}

// Motions and missiles run in order of time; then everybody looks at what has become of the field.
void Battle::step() {
  ++frame_;
  takeTouches();
  // An open offer stops the clock but not the frame count, so a recorded answer still comes due at
  // its frame.
  if (reborn_ == Reborn::Offered || isFinished()) return;
  clock.advance(FRAME_TICKS);
  left.update();
  right.update();
  qte.update();
  buffs.update();
  updateDimming();
  if (state == CombatState::Ready)
    updateReady();
  else
    updateFight();
  updateBalls();
}

// ---- The player's hand ----

void Battle::touch(TouchKind kind, int value) {
  if (isFinished()) return;
  const auto next = record.Touches.begin() + static_cast<std::ptrdiff_t>(nextTouch_);
  // Goes behind the touches already set for the next frame and before later ones, which keeps the
  // unread part sorted as takeTouches() needs it.
  const auto place = std::find_if(next, record.Touches.end(), [this](const auto& t) { return t.Frame > frame_ + 1; });
  record.Touches.insert(place, {frame_ + 1, kind, value});
}

void Battle::takeTouches() {
  while (nextTouch_ < record.Touches.size() && record.Touches[nextTouch_].Frame <= frame_)
    take(record.Touches[nextTouch_++]);
}

void Battle::take(const BattleTouch& touch) {
  const auto standing = [&](ForceType side) -> mxHero* {
    mxHero* hero = getHeroByIndex(*this, side, touch.Value);
    return hero && !hero->isDie() ? hero : nullptr;
  };
  switch (touch.Kind) {
    case TouchKind::BigSkill:
      if (mxHero* hero = standing(ForceType::Left); hero && !isPvP()) hero->checkAndExecBigSkill();
      break;
    case TouchKind::Focus:
      focus.setTarget(standing(ForceType::Right));
      break;
    case TouchKind::Ring:
      qte.touched();
      break;
    case TouchKind::Legend:
      left.legend.execBigSkill();
      break;
    case TouchKind::Auto:
      autoCombat = touch.Value != 0;
      break;
    case TouchKind::EnergyBall:
      // Only marked here; a ball touched too early is credited by updateBalls() once it is ready.
      for (EnergyBall& ball : balls_)
        if (ball.number == touch.Value) ball.touched = true;
      break;
    case TouchKind::Reborn:
      if (reborn_ == Reborn::Offered) answerReborn(touch.Value != 0);
      break;
  }
}

// ---- Who is on the field ----

Heroes Battle::getLiveHeros(ForceType side) {
  Heroes live;
  for (mxHero* hero : getHeros(side))
    if (!hero->isDie()) live.push_back(hero);
  return live;
}

int Battle::getLiveCountryCount(ForceType side, int country) {
  return static_cast<int>(std::ranges::count_if(
      getHeros(side), [country](const mxHero* hero) { return !hero->isDie() && hero->isCountry(country); }));
}

mxHero* Battle::getBossHero() {
  for (mxHero* hero : right.heros)
    if (!hero->isDie() && hero->hasBossState()) return hero;
  return nullptr;
}

mxHero& Battle::own(std::unique_ptr<mxHero> hero) {
  // The vector may grow and move its pointers, but the heroes stay where they are, so plain
  // pointers to them hold.
  heroes_.push_back(std::move(hero));
  heroes_.back()->loadSkill();
  return *heroes_.back();
}

mxHero* Battle::summon(ForceType side, const BattleHeroDetail& detail, double factor, HeroState state) {
  if (!isGridSlot(detail.Index) || !BattleTables::find(tables.heroes, detail.TemplateId)) return nullptr;
  mxHero& hero = own(std::make_unique<mxHero>(*this, side, detail, factor));
  // The slot order comes before the turn table, and the view learns of the hero before its state
  // changes.
  player(side).heros.push_back(&hero);
  player(side).sortHeros();
  round.refreshSeqTable();
  view.heroJoined(hero);
  hero.setCurrState(state);
  return &hero;
}

void Battle::moveToSlot(mxHero& hero, int slot) {
  hero.placeAt(slot);
  player(hero.forceType).sortHeros();
  round.refreshSeqTable();
}

// ---- Chances ----

bool Battle::isSucceedRate(double rate) {
  // Written as a negation so that NaN fails too.
  if (!(rate > 0)) return false;
  return rate >= 1000 || dice->roll(rate);
}

void Battle::randomTargetList(Heroes& list) {
  std::vector<std::pair<int, mxHero*>> keyed;
  // One draw for each hero: keys 700, 20, 700 for A, B, C give B, A, C, since equal keys keep
  // their order.
  for (mxHero* hero : list) keyed.push_back({choices.range(1, 1000), hero});
  std::ranges::stable_sort(keyed, {}, &std::pair<int, mxHero*>::first);
  std::ranges::transform(keyed, list.begin(), &std::pair<int, mxHero*>::second);
}

// ---- Dimming ----

void Battle::showDark(mxHero& attacker) {
  dimmedFor_ = &attacker;
  dimFrames_ = 0;
  view.dim(&attacker);
}

void Battle::hideDark(const mxHero& hero) {
  if (!dimmedFor_) return;
  resumeExclude(hero);
  // Another hero may have taken over the dark meanwhile; then the others are resumed, but the
  // field stays dim.
  if (!hero.isSame(dimmedFor_)) return;
  dimmedFor_ = nullptr;
  view.dim(nullptr);
}

void Battle::updateDimming() {
  if (!dimmedFor_) return;
  if (++dimFrames_ <= (left.legend.isExecBigSkilling() ? LEGEND_DIM_FRAMES : DIM_FRAMES)) return;
  // Kept before hideDark() clears the pointer. That call resumes everybody but this hero, so he is
  // resumed separately.
  mxHero& attacker = *dimmedFor_;
  hideDark(attacker);
  attacker.resume();
}

void Battle::pauseExclude(const mxHero& hero) {
  forEachHero([&hero](mxHero& other) {
    if (hero.isSame(&other))
      other.resume();
    else if (!other.isExecBigSkilling())
      other.pause();
  });
}
void Battle::resumeExclude(const mxHero& hero) {
  forEachHero([&hero](mxHero& other) {
    if (!hero.isSame(&other)) other.resume();
  });
}

// ---- The fallen, and the energy they leave ----

void Battle::heroDied(mxHero& hero) {
  focus.heroDied(hero);
  if (left.legend.isEmpty() || !hero.unit.leavesEnergy) return;
  // The draw comes last, so a fall that can leave no ball uses up no random number. Changing the
  // order would change how recorded battles run.
  if ((hero.forceType == ForceType::Left && !isPvP()) || !isSucceedRate(400)) return;
  balls_.push_back({.number = ++ballCount_, .side = hero.forceType, .energy = BALL_ENERGY, .ready = now() + BALL_TIME});
  view.energyBall(ballCount_, hero.forceType, {hero.fixPosition.x, hero.fixPosition.y + 50});
}

void Battle::credit(EnergyBall& ball) {
  ball.gathered = true;
  player(getFlipForceType(ball.side)).legend.addEnergy(ball.energy);
  view.energyBallGathered(ball.number, ball.energy);
}

void Battle::updateBalls() {
  for (EnergyBall& ball : balls_)
    if ((ball.touched || autoCombat || ball.side == ForceType::Left) && now() >= ball.ready) credit(ball);
  // Removed after the loop, not inside it, where erasing would upset the iteration.
  std::erase_if(balls_, [](const EnergyBall& ball) { return ball.gathered; });
}

void Battle::gatherEnergyBalls() {
  // Pays out even balls that are not ready yet, so no energy is lost when a wave or the battle
  // ends.
  for (EnergyBall& ball : std::exchange(balls_, {})) credit(ball);
}
