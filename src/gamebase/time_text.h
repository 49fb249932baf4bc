// Durations, moments and dates as players read them.
//
// Durations are seconds. Stamps are seconds since 1970, UTC; `zone` is the server's offset in seconds, so that date and
// hour always belong to the same clock.
#pragma once
#include <string>

// Clocks, to the nearest second.
std::string SprintfHHMMSS(double seconds);      // hours start again after 23
std::string SprintfHHMMSSNo24(double seconds);  // "100:00:00"
std::string SprintfHHMM(double seconds);
std::string SprintfMMSS(double seconds);        // whole hours are dropped
std::string SprintfMMSSHave60(double seconds);  // "60:00" from an hour on
std::string SprintfDayHHMMSS(double seconds);   // whole days from a day on

std::string SprintfYYYYMMDD(double stamp, double zone);  // "2024-03-07"
std::string SprintfMMDD(double stamp, double zone);      // "03-07"
std::string SprintfYYYYMM(double stamp, double zone);    // "202403"
std::string getDateBySecond(double stamp, double zone);  // "2024/03/07"
std::string SprintfDDHH(double stamp, double zone);      // day and hour in words
std::string SprintfMMDDHHMM(double stamp, double zone);  // "03-07 21:05", in rows of ranks, logs and records

// The stamp of "2024-03-07 21:05:00" on the server's clock.
double GetTimeByDate(std::string_view date, double zone);
double GetTimeByStr(std::string_view clock);  // the seconds of "21:05:00"
// Month and day, or the hour, of such a date in words.
std::string SprintfMMDDCh(std::string_view date);
std::string SprintfHHCh(std::string_view date);

// How long ago something was.
std::string getPassTime(double seconds);       // in days and hours, hours and minutes; three days at most
std::string getPassTimeShort(double seconds);  // in one unit; three days at most
std::string getPassTime5D(double seconds);     // in one unit, from five minutes to five days

// How long something still lasts.
std::string getPassTime1(double seconds);  // "1d 01:01:01", a word when it is over
std::string getPassTime2(double seconds);
std::string getExpireTime(double seconds);
std::string TimeMainBtn(double seconds);  // under buttons: nothing when it is over

// Fewer than that many whole minutes have passed.
bool inXMinutues(double seconds, int minutes);
