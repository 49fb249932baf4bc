/*
 * Turns seconds and stamps into clocks, dates and worded durations, and reads dates back into
 * stamps. Clocks and dates round to the nearest second and split it with floored division, while
 * worded durations pick a row from a table and fill its text. Stamps are shifted by the zone
 * before they are split, and parsing takes the zone off again.
 */
#include "gamebase/time_text.h"

#include <chrono>

#include "engine/strings.h"
#include "gamebase/text.h"

namespace {
constexpr long long minute = 60, hour = 3600, day = 86400;

// Floored, so that minutes and seconds of a negative time stay within 0 and 59.
long long floorDiv(long long value, long long by) { return value / by - (value % by < 0); }
// For -1 by 60 the quotient is -1, so the remainder is 59.
long long floorMod(long long value, long long by) { return value - floorDiv(value, by) * by; }

// Clamped first, because casting a double beyond the range of long long is undefined. Up to 1e15 a
// double still holds every whole number.
long long whole(double seconds) {
  constexpr double limit = 1e15;
  return static_cast<long long>(std::floor(std::clamp(seconds, -limit, limit)));
}
long long nearest(double seconds) { return whole(seconds + 0.5); }

// Only minutes and seconds are reduced; hours run on past 23. 90061 seconds give 25 hours, 1
// minute and 1 second, which days() and hourOfDay() read as 1 and 1.
struct Clock {
  explicit Clock(long long seconds)
      : hours(floorDiv(seconds, hour)), minutes(floorMod(seconds, hour) / minute), seconds(floorMod(seconds, minute)) {}
  long long hours, minutes, seconds;
  long long days() const { return floorDiv(hours, 24); }
  long long hourOfDay() const { return floorMod(hours, 24); }
};
// The hours come separately, so that the caller chooses between the running total and the hour of
// the day.
std::string clockText(long long hours, const Clock& time) {
  return fillText("%02d:%02d:%02d", hours, time.minutes, time.seconds);
}

struct Date {
  int year, month, day;
};
// The shift makes the UTC calendar yield the server's date. Stamp 0 with zone -3600 falls on day
// -1, 1969-12-31. Rounding as the clocks do lets date and hour change together at midnight.
Date dateOf(double stamp, double zone) {
  const std::chrono::year_month_day date{
      std::chrono::sys_days(std::chrono::days(floorDiv(nearest(stamp + zone), day)))};
  return {static_cast<int>(date.year()), static_cast<int>(static_cast<unsigned>(date.month())),
          static_cast<int>(static_cast<unsigned>(date.day()))};
}
std::string_view field(std::string_view text, std::string_view separator, size_t index) {
  const auto fields = split(text, separator);
  return index < fields.size() ? fields[index] : std::string_view();
}

// One row per wording of a duration: from how many seconds on, which text, filled with what.
enum class Unit { None, Days, Hours, HourOfDay, Minutes, Seconds, Started, Five };
// Rows stand from the largest `from` down to 0, and inWords takes the first that fits. Units left
// out are None and fill nothing.
struct Wording {
  long long from;
  int text;
  Unit units[4]{};
};

long long amount(Unit unit, double seconds) {
  const Clock time(whole(seconds));
  switch (unit) {
    case Unit::Days:
      return time.days();
    case Unit::Hours:
      return time.hours;
    case Unit::HourOfDay:
      return time.hourOfDay();
    case Unit::Minutes:
      return time.minutes;
    case Unit::Seconds:
      return time.seconds;
    case Unit::Started:
      // Rounded up, so that 0.2 seconds still count as 1; the other units count only what is
      // complete.
      return static_cast<long long>(std::ceil(seconds));
    case Unit::Five:
      return 5;
    default:
      return 0;
  }
}

// A server's stamp may lie a little ahead of our clock: that counts as this moment.
std::string inWords(std::span<const Wording> wordings, double seconds, double most = 1e15) {
  seconds = std::clamp(seconds, 0.0, most);
  // The search stops at the last row at the latest, so a table must not be empty.
  size_t row = 0;
  while (row + 1 < wordings.size() && seconds < static_cast<double>(wordings[row].from)) ++row;
  // TextArg only views its text, so these strings must live until fillText returns.
  std::string numbers[4];
  TextArg args[4];
  size_t count = 0;
  for (const Unit unit : wordings[row].units)
    if (unit != Unit::None) args[count] = std::string_view(numbers[count] = numText(amount(unit, seconds))), ++count;
  return fillText(getStringTable(wordings[row].text), std::span<const TextArg>(args, count));
}

using enum Unit;
// 90000 seconds miss the first row but reach the second: 1 day and 1 hour.
constexpr Wording agoLong[] = {{2 * day, 10622, {Days}},
                               {day, 10623, {Days, HourOfDay}},
                               {hour, 10624, {Hours, Minutes}},
                               {minute, 10625, {Minutes}},
                               {0, 10626}};
constexpr Wording agoShort[] = {{day, 10622, {Days}}, {hour, 10627, {Hours}}, {minute, 10628, {Minutes}}, {0, 10626}};
// Below five minutes the number is fixed: 299 seconds still say 5.
constexpr Wording agoCoarse[] = {
    {day, 10622, {Days}}, {hour, 10627, {Hours}}, {5 * minute, 10628, {Minutes}}, {0, 10629, {Five}}};
constexpr Wording leftLong[] = {{day, 10617, {Days, HourOfDay, Minutes, Seconds}},
                                {hour, 10618, {Hours, Minutes}},
                                {minute, 10615, {Minutes}},
                                {0, 10616, {Started}}};
constexpr Wording leftShort[] = {
    {day, 10026, {Days}}, {hour, 10614, {Hours}}, {minute, 10615, {Minutes}}, {0, 10616, {Started}}};
}  // namespace

std::string SprintfHHMMSS(double seconds) {
  const Clock time(nearest(seconds));
  return clockText(time.hourOfDay(), time);
}
std::string SprintfHHMMSSNo24(double seconds) {
  const Clock time(nearest(seconds));
  return clockText(time.hours, time);
}
std::string SprintfHHMM(double seconds) {
  const Clock time(nearest(seconds));
  return fillText("%02d:%02d", time.hourOfDay(), time.minutes);
}
std::string SprintfMMSS(double seconds) {
  const Clock time(nearest(seconds));
  return fillText("%02d:%02d", time.minutes, time.seconds);
}
std::string SprintfMMSSHave60(double seconds) { return seconds >= hour ? "60:00" : SprintfMMSS(seconds); }
std::string SprintfDayHHMMSS(double seconds) {
  // Rounded before the day is tested: 86399.5 seconds already count as one day.
  const Clock time(nearest(seconds));
  return time.hours >= 24 ? text(10026, time.days()) : clockText(time.hours, time);
}

std::string SprintfYYYYMMDD(double stamp, double zone) {
  const Date date = dateOf(stamp, zone);
  return fillText("%04d-%02d-%02d", date.year, date.month, date.day);
}
std::string SprintfMMDD(double stamp, double zone) {
  const Date date = dateOf(stamp, zone);
  return fillText("%02d-%02d", date.month, date.day);
}
std::string SprintfYYYYMM(double stamp, double zone) {
  const Date date = dateOf(stamp, zone);
  return fillText("%04d%02d", date.year, date.month);
}
std::string getDateBySecond(double stamp, double zone) {
  const Date date = dateOf(stamp, zone);
  return fillText("%04d/%02d/%02d", date.year, date.month, date.day);
}
std::string SprintfDDHH(double stamp, double zone) {
  return text(10621, dateOf(stamp, zone).day, Clock(nearest(stamp + zone)).hourOfDay());
}
std::string SprintfMMDDHHMM(double stamp, double zone) {
  // SprintfMMDD adds the zone itself, whereas SprintfHHMM takes plain seconds and needs it added
  // here.
  return SprintfMMDD(stamp, zone) + " " + SprintfHHMM(stamp + zone);
}

double GetTimeByDate(std::string_view date, double zone) {
  const std::string_view days = field(date, " ", 0);
  const std::chrono::year_month_day fields{std::chrono::year(toInt(field(days, "-", 0))),
                                           std::chrono::month(static_cast<unsigned>(toInt(field(days, "-", 1)))),
                                           std::chrono::day(static_cast<unsigned>(toInt(field(days, "-", 2))))};
  const auto since = std::chrono::sys_days(fields).time_since_epoch();
  // With zone 28800, "21:05:00" is 75900 seconds into the server's day and 47100 into the UTC day,
  // which is 13:05.
  return static_cast<double>(since.count() * day) + GetTimeByStr(field(date, " ", 1)) - zone;
}
double GetTimeByStr(std::string_view clock) {
  return toNumber(field(clock, ":", 0)) * hour + toNumber(field(clock, ":", 1)) * minute +
         toNumber(field(clock, ":", 2));
}
std::string SprintfMMDDCh(std::string_view date) {
  const std::string_view days = field(date, " ", 0);
  // The fields go in as texts, not numbers, so "03" keeps its zero.
  return text(10620, field(days, "-", 1), field(days, "-", 2));
}
std::string SprintfHHCh(std::string_view date) { return text(10619, field(field(date, " ", 1), ":", 0)); }

// The cap applies before a row is chosen, so anything older reads as 3 days.
std::string getPassTime(double seconds) { return inWords(agoLong, seconds, 3 * day); }
std::string getPassTimeShort(double seconds) { return inWords(agoShort, seconds, 3 * day); }
std::string getPassTime5D(double seconds) { return inWords(agoCoarse, seconds, 5 * day); }

std::string getPassTime1(double seconds) {
  if (seconds <= 0) return text(10021);
  // Cut, not rounded: the last fraction of a second shows "00:00:00", and the word comes only at
  // zero.
  const Clock time(whole(seconds));
  const std::string clock = clockText(time.hourOfDay(), time);
  return time.hours >= 24 ? text(12962, time.days(), clock) : clock;
}
std::string getPassTime2(double seconds) { return inWords(leftLong, seconds); }
std::string getExpireTime(double seconds) { return inWords(leftShort, seconds); }
std::string TimeMainBtn(double seconds) {
  if (seconds <= 0) return "";
  // Rounded beforehand because SprintfMMSSHave60 compares with the hour before it rounds: 3599.6
  // becomes 3600 and reads "60:00". Exactly an hour takes this branch too.
  return seconds > hour ? getExpireTime(seconds) : SprintfMMSSHave60(static_cast<double>(nearest(seconds)));
}

// For 5 minutes, 299.9 seconds pass and 300 do not. Negative times floor below zero and so pass
// for any limit from 0 up.
bool inXMinutues(double seconds, int minutes) { return floorDiv(whole(seconds), minute) < minutes; }
