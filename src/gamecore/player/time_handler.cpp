#include "gamecore/player/time_handler.h"

#include "engine/clock.h"
#include "gamebase/time_text.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"

void mxTimeHandler::setServerTime(double seconds) {
  qwServerTime_ = seconds;
  qwClientTime_ = os_timenow();
}

double mxTimeHandler::getServerTime() const { return qwServerTime_ + (os_timenow() - qwClientTime_); }

mxTimeHandler::Left mxTimeHandler::getRefreshLeftTime() const {
  const double left = std::max(0.0, g_GameData->RoleCommonInfo->NextRefresh - getServerTime());
  return {SprintfHHMMSSNo24(left), left};
}

// A store may tell of a payment before anybody is in the game: then the device's clock has to do.
double serverTime() { return g_Self ? g_Self->kTimeHandler->getServerTime() : calendarTime(); }

std::string mxTimeHandler::getArenaRefreshLeftTime() const {
  // The arena settles eight hours before the day ends.
  double left = g_GameData->RoleCommonInfo->NextRefresh - 28800 - getServerTime();
  if (left < 0) left += 86400;
  return SprintfHHMMSSNo24(left);
}
