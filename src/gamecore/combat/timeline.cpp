/*
 * Plays lines of timed steps against one battle clock. play hangs a line on a timeline and lists
 * it in running_; advance then asks nextDue for the earliest step, runs it and asks again, since a
 * step may start, stop or pause lines.
 */
#include "gamecore/combat/timeline.h"

void Timeline::pause(Ticks now) {
  if (!isPaused()) pausedAt_ = now;
}

void Timeline::resume(Ticks now) {
  if (!isPaused()) return;
  // Moving the start by the length of the pause keeps the time left: paused at 10 and resumed at
  // 25, a step due at 12 comes at 27.
  start_ += now - pausedAt_;
  stood_ += now - pausedAt_;
  pausedAt_ = NEVER;
}

// The step may replace the line it stands in.
void Timeline::runStep() {
  // This reference keeps the running step alive if it replaces its line; next_ moves on first
  // because play resets it to 0.
  const Ref<Line> running = line_;
  running->steps[next_++].run();
}

void BattleClock::play(Timeline& timeline, Ref<Line> line) {
  if (timeline.isPaused()) {  // the new line has all of its time before it
    timeline.resume(now_);
    timeline.pause(now_);
  }
  timeline.line_ = std::move(line);
  timeline.next_ = 0;
  timeline.start_ = now_;
  timeline.order_ = ++order_;
  if (!std::exchange(timeline.listed_, true)) running_.push_back({&timeline, nullptr, nullptr});
}

void BattleClock::playLoose(Ref<Line> line, const void* owner) {
  auto timeline = std::make_unique<Timeline>();
  play(*timeline, std::move(line));
  running_.back().owner = owner;
  running_.back().own = std::move(timeline);
}

void BattleClock::dropLoose(const void* owner) {
  // Entries are only stopped here and nextDue removes them, so a loose line may drop itself from
  // within its own step.
  for (const Entry& entry : running_)
    if (entry.own && entry.owner == owner) entry.timeline->stop();
}

// Of steps due at the same tick those of the line that began first go first.
Timeline* BattleClock::nextDue(Ticks until) {
  Timeline* next = nullptr;
  for (size_t i = 0; i < running_.size();) {
    Timeline& timeline = *running_[i].timeline;
    if (!timeline.isRunning()) {
      timeline.listed_ = false;
      if (i + 1 < running_.size()) running_[i] = std::move(running_.back());
      running_.pop_back();
      continue;
    }
    const Ticks due = timeline.due();
    if (due <= until && (!next || due < next->due() || (due == next->due() && timeline.order_ < next->order_)))
      next = &timeline;
    ++i;
  }
  return next;
}

void BattleClock::advance(Ticks time) {
  const Ticks until = now_ + time;
  while (Timeline* next = nextDue(until)) {
    now_ = std::max(now_, next->due());
    next->runStep();
  }
  now_ = until;
}
