// The rules count in rows that stand closer than figures are tall. On the screen they are spread out, so that every
// hero's bars lie over his own head and nobody else's body.
#pragma once
#include "engine/geometry.h"

inline constexpr float kFieldMargin = 14;  // that nothing crosses, at both sides

namespace field_places {
inline constexpr float kLowestRow = 385, kShownLowest = 432, kSpread = 1.45f;
}

constexpr Vec2 onScreen(Vec2 place) {
  using namespace field_places;
  return {place.x, kShownLowest + (place.y - kLowestRow) * kSpread};
}
constexpr Vec2 inBattle(Vec2 shown) {
  using namespace field_places;
  return {shown.x, kLowestRow + (shown.y - kShownLowest) / kSpread};
}
