#include "practice/calendar.h"

#include <chrono>
#include <cmath>
#include <ctime>

namespace {
// Seconds by which the clock on the wall is ahead of UTC at that time.
double offsetAt(double time) {
  const auto moment = static_cast<std::time_t>(std::floor(time));
  std::tm local{};
  localtime_r(&moment, &local);
  return double(local.tm_gmtoff);
}

std::chrono::year_month_day dateOf(Day day) { return std::chrono::sys_days(std::chrono::days(day)); }
}  // namespace

Day dayOf(double time) { return static_cast<Day>(std::floor((time + offsetAt(time)) / kSecondsPerDay)); }
int hourOf(double time) { return static_cast<int>((time + offsetAt(time) - dayOf(time) * kSecondsPerDay) / 3600); }

// Where summer time has begun or ended since the day before, it is the new offset that counts; an hour that is left out
// begins with the next.
double startOf(Day day, double hour) {
  const double wall = day * kSecondsPerDay + hour * kSecondsPerHour;
  const double before = wall - offsetAt(wall - kSecondsPerDay), since = wall - offsetAt(before);
  return offsetAt(since) == offsetAt(before) ? since : before;
}

int monthOf(Day day) { return int(dateOf(day).year()) * 100 + int(unsigned(dateOf(day).month())); }
int dayOfMonth(Day day) { return int(unsigned(dateOf(day).day())); }

json::object gameEnv() {
  return {{"ServTime", calendarTime()}, {"TimeZone", offsetAt(calendarTime()) / kSecondsPerHour}};
}
