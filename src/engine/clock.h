// Clocks of the device, in seconds. Tests take them in hand.
#pragma once

// The live clock: read anew at every call; only differences mean anything.
double os_timenow();
// The frame clock: set once at the start of every frame, so that all code of a frame sees the same time.
double getGlobalTime();
void updateGlobalTime();
// The calendar: seconds since 1970, UTC.
double calendarTime();

// While one lives, all three clocks stand still and move only by `advance`.
class ManualClock {
 public:
  explicit ManualClock(double calendarStart = 1'700'000'000);
  ~ManualClock();
  ManualClock(const ManualClock&) = delete;
  void advance(double seconds);
  void skipDays(double days);  // the calendar alone: no timer notices
};
