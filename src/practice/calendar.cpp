#include "practice/calendar.h"

#include <chrono>
#include <cmath>
#include <ctime>

namespace {
long hoursFromUtc() {
  const std::time_t now = static_cast<std::time_t>(calendarTime());
  std::tm local{};
  localtime_r(&now, &local);
  return local.tm_gmtoff / 3600;
}
double zoneOffset() { return static_cast<double>(hoursFromUtc()) * kSecondsPerHour; }

std::chrono::year_month_day dateOf(Day day) { return std::chrono::sys_days(std::chrono::days(day)); }
}  // namespace

Day dayOf(double time) { return static_cast<Day>(std::floor((time + zoneOffset()) / kSecondsPerDay)); }
double startOf(Day day, double hour) { return day * kSecondsPerDay + hour * kSecondsPerHour - zoneOffset(); }

int monthOf(Day day) { return int(dateOf(day).year()) * 100 + int(unsigned(dateOf(day).month())); }
int dayOfMonth(Day day) { return int(unsigned(dateOf(day).day())); }

json::object gameEnv() { return {{"ServTime", calendarTime()}, {"TimeZone", hoursFromUtc()}}; }
