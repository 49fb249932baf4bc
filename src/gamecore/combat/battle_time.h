// The battle's own time. Motions, missiles and waits are whole ticks, so that every machine counts alike; the rules
// (turns, states, buffs) look at the field once a frame. A battle speed only changes how fast the ticks are spent.
#pragma once

using Ticks = int;  // 3000 to a second of motion

// The pace that all rules are written for: at battle speed 1, motions run 1.3 times as fast as the clock on the wall.
inline constexpr double BATTLE_PACE = 1.3;
inline constexpr Ticks TICKS_PER_SECOND = 3900;  // of the clock on the wall, at battle speed 1
inline constexpr Ticks FRAME_TICKS = 65;         // sixty frames to that second

// 17_f: seventeen thirtieths of a second of motion, the measure of hit times.
constexpr Ticks operator""_f(unsigned long long thirtieths) { return static_cast<Ticks>(thirtieths) * 100; }
constexpr Ticks operator""_f(long double thirtieths) { return static_cast<Ticks>(thirtieths * 100 + 0.5); }
// 0.06_s: seconds of motion.
constexpr Ticks operator""_s(unsigned long long seconds) { return static_cast<Ticks>(seconds) * 3000; }
constexpr Ticks operator""_s(long double seconds) { return static_cast<Ticks>(seconds * 3000 + 0.5); }
// 8_wall: seconds of the clock on the wall at battle speed 1.
constexpr Ticks operator""_wall(unsigned long long seconds) { return static_cast<Ticks>(seconds) * TICKS_PER_SECOND; }
constexpr Ticks operator""_wall(long double seconds) { return static_cast<Ticks>(seconds * TICKS_PER_SECOND + 0.5); }
