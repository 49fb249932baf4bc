/*
 * Turns a ranking's value into text, splitting those that pack chapter and stage into one number.
 */
#include "gamelogic/ranks/rank_value.h"

#include <cmath>

#include "engine/number_text.h"
#include "gamebase/count_text.h"
#include "gamebase/types.h"
#include "gamecore/social/rank_tables.h"

std::string rankValueText(int kind, double value) {
  // 30012 for `Force` and 3012 for `Idle` both read "3-12"; 0 marks the kinds without chapters.
  const double perChapter = kind == ERankType::Force ? 10'000 : kind == ERankType::Idle ? 1'000 : 0;
  if (perChapter == 0) return foramatCurrency(value);
  return numText(std::floor(value / perChapter)) + "-" + numText(std::fmod(value, perChapter));
}
