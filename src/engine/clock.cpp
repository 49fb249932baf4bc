/*
 * Serves a live clock, a calendar and a frame time, which is the live clock as updateGlobalTime
 * last sampled it. A ManualClock swaps the first two for stored numbers, in state that the whole
 * file shares. So only one may live at a time: the end of either of two would bring back the
 * device's clocks.
 */
#include "engine/clock.h"

#include <chrono>

#include <time.h>

namespace {
bool manual = false;
double manualNow = 0, manualCalendar = 0;
double frameTime = 0;

template <class Clock>
double secondsOf() {
  return std::chrono::duration<double>(Clock::now().time_since_epoch()).count();
}

// Goes on while the device sleeps: what the player waits for does, too.
double sleeplessTime() {
#ifdef CLOCK_BOOTTIME
  timespec now{};
  if (clock_gettime(CLOCK_BOOTTIME, &now) == 0) return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
#endif
  return secondsOf<std::chrono::steady_clock>();
}
}  // namespace

double os_timenow() { return manual ? manualNow : sleeplessTime(); }
double getGlobalTime() { return frameTime; }
void updateGlobalTime() { frameTime = os_timenow(); }
double calendarTime() { return manual ? manualCalendar : secondsOf<std::chrono::system_clock>(); }

ManualClock::ManualClock(double calendarStart) {
  manual = true;
  manualNow = 1000;
  manualCalendar = calendarStart;
  updateGlobalTime();
}
ManualClock::~ManualClock() {
  manual = false;
  updateGlobalTime();
}
// The frame time stays behind until the next updateGlobalTime, as in a real frame.
void ManualClock::advance(double seconds) {
  manualNow += seconds;
  manualCalendar += seconds;
}
void ManualClock::skipDays(double days) { manualCalendar += days * 86400; }
