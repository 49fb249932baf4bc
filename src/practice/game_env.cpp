#include "practice/game_env.h"

#include <cmath>
#include <ctime>

#include "engine/clock.h"

namespace {
// The day begins when it begins for the player beside the machine.
long hoursFromUtc() {
  const std::time_t now = static_cast<std::time_t>(calendarTime());
  std::tm local{};
  localtime_r(&now, &local);
  return local.tm_gmtoff / 3600;
}
}  // namespace

json::object gameEnv() { return {{"ServTime", calendarTime()}, {"TimeZone", hoursFromUtc()}}; }

double nextRefresh() {
  const double zone = static_cast<double>(hoursFromUtc()) * 3600;
  return (std::floor((calendarTime() + zone) / 86400) + 1) * 86400 - zone;
}
