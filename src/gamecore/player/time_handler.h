// The server's clock. Countdowns, opening times and days are judged by it, never by the phone's.
#pragma once
#include <algorithm>
#include <cmath>
#include <string>

#include "gamebase/record.h"

// What the server last said of its clock.
struct GameEnv {
  double ServTime{};
  double TimeZone{};  // hours from UTC
  FIELDS(ServTime, TimeZone)
};
inline GameEnv g_GameEnv;

class mxTimeHandler {
 public:
  mxTimeHandler() { setServerTime(g_GameEnv.ServTime); }
  void setServerTime(double seconds);
  double getServerTime() const;
  double getTimeZoneDelt() const { return g_GameEnv.TimeZone * 3600; }  // seconds

  struct Left {
    std::string text;
    double seconds{};
  };
  Left getRefreshLeftTime() const;  // to the daily refresh
  std::string getArenaRefreshLeftTime() const;

 private:
  double qwServerTime_{}, qwClientTime_{};  // both clocks when they were last compared
};

// In the running game.
double serverTime();
inline double timeUntil(double moment) { return moment - serverTime(); }
// What a clock that was ahead has left to come counts as now.
inline double timeSince(double moment) { return std::max(serverTime() - moment, 0.0); }
// Whether what came then is to be asked for anew. What lies far ahead came by another clock.
inline bool isOlderThan(double seconds, double moment) { return std::abs(serverTime() - moment) > seconds; }
