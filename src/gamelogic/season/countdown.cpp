/*
 * Puts the time left into words, with text 10413 once it has come down to zero or below.
 */
#include "gamelogic/season/countdown.h"

#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/player/self_role.h"

std::string seasonCountdown(int drawType) {
  const double left = g_Self->kSeasonHandler->getSeasonLeftTime(drawType);
  return left > 0 ? getPassTime2(left) : text(10413);
}
