#include "engine/clock.h"

#include <chrono>

namespace {
bool manual = false;
double manualNow = 0, manualCalendar = 0;
double frameTime = 0;

template <class Clock>
double secondsOf() {
  return std::chrono::duration<double>(Clock::now().time_since_epoch()).count();
}
}  // namespace

double os_timenow() { return manual ? manualNow : secondsOf<std::chrono::steady_clock>(); }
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
void ManualClock::advance(double seconds) {
  manualNow += seconds;
  manualCalendar += seconds;
}
void ManualClock::skipDays(double days) { manualCalendar += days * 86400; }
