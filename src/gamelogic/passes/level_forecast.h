// What the overlord pass would be at a level that the player thinks of buying.
#pragma once
#include <string>

#include "gamecore/goals/overlord_tables.h"

struct LevelForecast {
  std::string text;
  OverlordLevels::Awards awards;  // of the levels on the way; beyond the last of them, of the rank that he would take
};
LevelForecast forecastLevel(int target);
