// The words that write the timeline of a run, its missiles and its end.
#include "gamecore/combat/battle.h"
#include "gamecore/combat/cast.h"

namespace {
// Straight missiles keep one speed; those in an arc are thrown at 45 degrees. A target that no such throw can reach is
// met in a straight line.
Ticks flightTime(Vec2 from, Vec2 to, bool arc) {
  const double dx = std::abs(static_cast<double>(to.x) - from.x), dy = static_cast<double>(to.y) - from.y;
  // At 45 degrees, the distance across less the height gained is what the fall has eaten up, which
  // grows with the square of the time; hence the root. With dx 1470 and dy 0, reach is 4.9 and the
  // flight lasts 1 s, or 3000 ticks. A target on or above the 45 degree line gives 0 or less and
  // gets the straight flight, which is capped at 0.6 s.
  const double reach = (dx - dy) / 300;
  const double seconds =
      arc && reach > 0 ? std::sqrt(reach / 4.9) : std::min(std::sqrt(dx * dx + dy * dy) / MISSILE_SPEED, 0.6);
  return static_cast<Ticks>(seconds * 3000 + 0.5);
}
}  // namespace

Cast& Cast::add(std::function<void()> step) {
  // Words run while the timeline is written, steps when it is played. A step therefore sees the
  // targets and flags of its own moment, and must not call these words, since line_ is set only
  // during the writing.
  line_->add(std::move(step));
  return *this;
}

// ---- The dimmed field ----

Cast& Cast::opening() {
  if (hero.forceType == ForceType::Left) line_->wait(BIGSKILL_FLASH_TIME);
  return add([this] {
    dimmed_ = true;
    battle.showDark(hero);
    battle.pauseExclude(hero);
  });
}

Cast& Cast::undim() {
  // Takes back the three things that opening() did. The flag falls too, so later strikes no longer
  // resume their targets.
  return add([this] {
    dimmed_ = false;
    battle.hideDark(hero);
    battle.resumeExclude(hero);
  });
}

// ---- Moves ----

Cast& Cast::charge(Ticks time) {
  // The place is worked out while writing: a step that picks new targets later does not change
  // where the hero runs. Without a target he goes to his own place.
  return chargeTo(first() ? first()->getBeattackPosition(hero, skill.index) : hero.fixPosition, time);
}

Cast& Cast::chargeTo(Vec2 place, Ticks time) {
  add([this, place, time] {
    hero.moving = true;
    hero.moveTo(place, time);
  });
  // As long as the move itself, so the next word begins when the hero has arrived.
  line_->wait(time);
  return *this;
}

Cast& Cast::retreat() {
  add([this] { hero.moveTo(hero.fixPosition, FIGHT_RETREAT_TIME); });
  line_->wait(FIGHT_RETREAT_TIME);
  return *this;
}

// ---- Motions and their times ----

Cast& Cast::begin(Ticks length, std::function<void()> step) {
  length_ = length;
  // Each motion starts a new count for at() and a new list of blows, which noteBlow() fills.
  started_ = line_->end;
  last_ = afterStroke_ = 0;
  blows_.emplace_back();
  return add(std::move(step));
}

Cast& Cast::withoutIcon() {
  return add([this] { showsIcon_ = false; });
}

Cast& Cast::start(std::string_view sequence) {
  const std::string_view motion = sequence.empty() ? skill.sequence(def) : sequence;
  // The capture is made before begin() appends a list, so the old size is the index of the new
  // one: 0 for the first motion. The list is read when the step plays, after the words that follow
  // have filled it. `motion` is a view, so its text must live until then.
  begin(def.length ? def.length : sequenceTime(motion), [this, motion, blows = blows_.size()] {
    if (showsIcon_) iconOf(skill.index);
    hero.play(motion);
    battle.view.blows(hero, blows_[blows]);
    if (def.rises) effect(hero, skill.row.riseEffectId, def.riseAfter);
    if (def.lifts) lift();
  });
  // Must follow begin(), which sets it to 0. startFallen() leaves it at 0, and recover() then uses
  // the full length.
  afterStroke_ = timeAfterStroke(motion);
  return *this;
}

Cast& Cast::startFallen(int effectId) {
  begin(COMBAT_DEATHATTACK_EFFECT_TIME, [this, effectId] {
    iconOf(skill.index);
    effect(hero, effectId);
    playSound(COMBAT_DEATHATTACK_SOUND);
  });
  return at(COMBAT_DEATHATTACK_HITFRAME);
}

Cast& Cast::at(Ticks time) {
  last_ = time;
  // The line never moves back. If it already stands 1200 past the start, at(900) sets last_ to 900
  // but the next step still comes at 1200.
  line_->end = std::max(line_->end, started_ + time);
  return *this;
}
// Turns the line's end back into a time since the start: with the start at 600 and the end at
// 1500, then(300) means at(1200).
Cast& Cast::then(Ticks time) { return at(line_->end - started_ + time); }

// The figure's stroke comes down with the blow: after an early one its motion is over sooner.
Cast& Cast::recover(Ticks since) {
  const bool strikes = afterStroke_ && !blows_.back().empty();
  // With a length of 3000, the last blow at 1200 and 900 after the stroke, the motion ends at
  // 2100; counted from 1200, the wait is 900. Without a blow it would be 1800.
  const Ticks end = strikes ? std::min(length_, blows_.back().back() + afterStroke_) : length_;
  line_->wait(std::max(end - since, 0.1_s));
  return *this;
}

// ---- Steps ----

void Cast::noteBlow() {
  if (!blows_.empty()) blows_.back().push_back(line_->end - started_);
}

Cast& Cast::hit(Strike extra) {
  noteBlow();
  return add([this, extra] {
    ++strikes;
    for (mxHero* target : Heroes(targets)) strike(*target, extra);  // an extra may pick anew
  });
}
Cast& Cast::hits(std::initializer_list<Ticks> times, Strike extra) {
  // Times must ascend, because at() cannot go back: {900, 600} would land both blows at 900.
  for (const Ticks time : times) at(time).hit(extra);
  return *this;
}
Cast& Cast::hitColumn(int column, Strike extra) {
  const auto standsThere = [column](const mxHero* target) {
    return getTargetFormationColumn(target->slot()) == column;
  };
  // Whether a blow is noted is decided while writing, but the step looks at the targets again.
  // Unlike hit() it walks the list itself and not a copy, so `extra` must not pick anew.
  if (std::ranges::any_of(targets, standsThere)) noteBlow();
  return add([this, standsThere, extra] {
    for (mxHero* target : targets)
      if (standsThere(target)) strike(*target, extra);
  });
}

Cast& Cast::call(std::function<void(Cast&)> act) {
  // After at(900) the two usually agree and the call counts as a blow; after recover() the line
  // has moved past last_ and it does not.
  if (line_->end == started_ + last_) noteBlow();  // one that is timed; others only tidy up
  return add([this, act = std::move(act)] { act(*this); });
}
Cast& Cast::each(void (*act)(Cast&, mxHero&)) {
  return call([this, act](Cast&) {
    for (mxHero* target : targets) {
      if (dimmed_) target->resume();
      act(*this, *target);
    }
  });
}
Cast& Cast::sound(std::string_view path) {
  return add([this, path] { playSound(path); });
}
Cast& Cast::targetEffect() {
  return add([this] {
    for (mxHero* target : targets) effect(*target, skill.row.targetEffectId);
  });
}
Cast& Cast::targetBomb(float dx) {
  return add([this, dx] {
    if (const mxHero* target = first())
      bomb(target->forceType, getFormationCenterPos(target->forceType, dx), skill.row.targetEffectId);
  });
}

Cast& Cast::part(int index, const SkillDef* form, int argument) {
  Skill* other = hero.skill(index);
  if (!other) return *this;
  const SkillDef& rules = form ? *form : other->def;
  if (!rules.part || (repeat && !rules.onRepeat)) return *this;
  const Ref<Cast> cast = make<Cast>(*other, rules, this, argument);
  if (!cast->admit()) return *this;
  // The part's steps point to the part itself, so the line has to keep it alive until they have
  // run.
  line_->keepAlive.push_back(cast);
  cast->line_ = line_;
  rules.part(*cast);
  cast->line_ = nullptr;
  return *this;
}

// ---- Missiles: they fly and strike whether or not anybody draws them ----

Cast& Cast::launch(Flight flight) {
  noteBlow();
  // Held from the writing on, so that the run cannot end in the air before its launch is reached.
  // With three targets the count goes from 1 to 4, back to 3 once all are flying, and to 0 with
  // the last.
  hold();
  return add([this, flight] {
    for (mxHero* target : targets) fly(*target, flight);
    release();
  });
}

void Cast::fly(mxHero& target, Flight flight) {
  hold();
  const Ticks time = flightTime(hero.position, target.position, def.arc);
  battle.view.missile(hero, target, flyEffectId, path(), time);
  aside(time, [this, &target, flight] {
    target.resume();
    // The strike is made in the capture, thus on arrival; the body runs FIGHT_RANGEWAIT_TIME later
    // with the finished Hit.
    aside(FIGHT_RANGEWAIT_TIME, [this, flight, hit = strike(target)]() mutable {
      if (flight.each) flight.each(hit);
      if (flight.hit && hit.damage > 0) flight.hit(hit);
      release();
    });
  });
}

Cast& Cast::launchTo(Vec2 place, Act lands) {
  noteBlow();
  hold();
  return add([this, place, lands] {
    const Ticks time = flightTime(hero.position, place, def.arc);
    battle.view.missileToPoint(hero, place, flyEffectId, path(), time);
    aside(time, [this, place, lands] {
      bomb(enemySide(), place, skill.row.targetEffectId);
      lands(*this);
      aside(FIGHT_RANGEWAIT_TIME, [this] { release(); });
    });
  });
}

void Cast::release() {
  --underWay_;
  // Tried after each release; as long as something is still under way, nothing happens.
  tryEnd();
}

// ---- The end ----

void Cast::finish(Next next) {
  add([this, next] {
    // When `next` has taken over, the hero is not sent to idle, and the isCurrent() check below
    // keeps this run from ending the source under its successor.
    if (!next || !next(*this)) rest();
  });
  line_->wait(FIGHT_NORMAL_WAIT_TIME);
  add([this] {
    if (isCurrent()) source.end();
  });
}
void Cast::finishInAir(Next next) { finishLater(End::InAir, next); }
void Cast::finishJoined(Next next) { finishLater(End::Joined, next); }

void Cast::finishLater(End end, Next next) {
  // Set while writing, so that each release() already finds the right kind of end.
  end_ = end;
  next_ = next;
  add([this] { hero.idle(); });
  line_->wait(FIGHT_NORMAL_WAIT_TIME);
  add([this] {
    timeOver_ = true;
    tryEnd();
  });
}

void Cast::tryEnd() {
  // finish() ends its own runs, so OnTime stops here. InAir may end with its last missile before
  // the wait is over, and the timed attempt that follows must then be turned away by isCurrent().
  // Joined needs both the wait and the last missile.
  if (end_ == End::OnTime || underWay_ > 0 || (end_ == End::Joined && !timeOver_) || !isCurrent()) return;
  if (next_ && next_(*this)) return;
  source.end();
  source.checkHitedTargetPassiveSkill();
}
