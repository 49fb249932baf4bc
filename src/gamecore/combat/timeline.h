// Timed steps. A hero has one timeline: a new line replaces what is left of the old one, whose remaining steps never
// run. A paused timeline stands still. The clock runs the due steps of all timelines in order of time.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/ref.h"
#include "gamecore/combat/battle_time.h"

struct Line : RefCounted {
  struct Step {
    Ticks at;  // since the line was started
    std::function<void()> run;
  };
  std::vector<Step> steps;                 // in order of time
  std::vector<Ref<RefCounted>> keepAlive;  // what the steps use
  Ticks end = 0;                           // where the next step goes

  void wait(Ticks time) { end += time > 0 ? time : 0; }
  void add(std::function<void()> run) { steps.push_back({end, std::move(run)}); }
};

inline constexpr Ticks NEVER = 0x7fffffff;

class Timeline {
 public:
  void stop() { line_ = nullptr; }
  void pause(Ticks now);
  void resume(Ticks now);
  bool isPaused() const { return pausedAt_ != NEVER; }
  Ticks time(Ticks now) const { return (isPaused() ? pausedAt_ : now) - stood_; }  // it stands still with the line
  bool isRunning() const { return line_ && next_ < line_->steps.size(); }

 private:
  friend class BattleClock;
  Ticks due() const { return isRunning() && !isPaused() ? start_ + line_->steps[next_].at : NEVER; }
  void runStep();

  Ref<Line> line_;
  size_t next_ = 0;
  Ticks start_ = 0, pausedAt_ = NEVER, stood_ = 0;
  int order_ = 0;
  bool listed_ = false;
};

class BattleClock {
 public:
  Ticks now() const { return now_; }
  void play(Timeline& timeline, Ref<Line> line);
  // A line of its own: it goes on whatever its owner does, and ends when the owner leaves.
  void playLoose(Ref<Line> line, const void* owner);
  void dropLoose(const void* owner);
  void advance(Ticks time);
  bool isIdle() const { return running_.empty(); }  // no step is to come

 private:
  struct Entry {
    Timeline* timeline;
    std::unique_ptr<Timeline> own;  // of a loose line
    const void* owner;
  };
  Timeline* nextDue(Ticks until);

  Ticks now_ = 0;
  int order_ = 0;
  std::vector<Entry> running_;
};
