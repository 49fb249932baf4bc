// The field runs on the engine's clock, which the battle's speed scales. What has to be read keeps the pace of the
// clock on the wall.
#pragma once
#include <algorithm>

#include "engine/scheduler.h"
#include "gamecore/combat/battle_time.h"

// A time of the battle on the engine's clock.
constexpr float seconds(Ticks time) { return static_cast<float>(time) / 1_s; }

// The `pace` that undoes the battle's speed, up to threefold.
inline float realPace() { return 1 / std::clamp(scheduler().timeScale(), 0.1f, 3.f); }
