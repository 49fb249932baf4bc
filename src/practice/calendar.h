// The server's calendar. Days begin at midnight where the machine stands, and are counted from 1970: a feature that
// starts anew by the week or the month keeps the number that it last saw, and compares.
//
//   if (std::exchange(mine.week, weekOf(today())) != weekOf(today())) mine.wins = 0;
//   info.EndTm = startOf(firstOfNextMonth(today()));
//
// The moment itself is calendarTime(). Tests go ahead with passDays(n).
#pragma once
#include "engine/clock.h"
#include "engine/json.h"

using Day = int;
inline constexpr double kSecondsPerHour = 3600, kSecondsPerDay = 24 * kSecondsPerHour;

Day dayOf(double time);
inline Day today() { return dayOf(calendarTime()); }
int hourOf(double time);  // 0 to 23, as the clock shows it
double startOf(Day day, double hour = 0);
// Of everything that counts by the day.
inline double nextRefresh() { return startOf(today() + 1); }

// A clock that was ahead for an evening leaves moments that are still to come. What lies behind counts as now, then,
// and a wait is never longer than its own length: whoever compares a saved moment first has it brought back to the
// latest that it can be. True when it had to move. What grows with time allows a day of `leeway`, or else a clock that
// is set back for a moment would pay twice.
inline bool mendMoment(double& saved, double latest, double leeway = 0) {
  if (saved <= latest + leeway) return false;
  saved = latest;
  return true;
}

// Weeks begin on Monday.
inline int weekOf(Day day) { return (day + 3) / 7; }
inline int weekdayOf(Day day) { return (day + 3) % 7 + 1; }  // 1 to 7
inline Day firstOfWeek(Day day) { return day - weekdayOf(day) + 1; }

int monthOf(Day day);     // 202311
int dayOfMonth(Day day);  // from 1
inline Day firstOfMonth(Day day) { return day - dayOfMonth(day) + 1; }
inline Day firstOfNextMonth(Day day) { return firstOfMonth(firstOfMonth(day) + 31); }
inline int daysInMonth(Day day) { return firstOfNextMonth(day) - firstOfMonth(day); }

// A season is a month.
struct ServerSeason {
  int RaceYm{};
  double StartTm{}, EndTm{};
};
inline ServerSeason seasonOf(Day day) {
  return {monthOf(day), startOf(firstOfMonth(day)), startOf(firstOfNextMonth(day))};
}

// The clock, as the server tells it.
json::object gameEnv();
