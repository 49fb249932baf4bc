// The measures of the fights that run by themselves. Pixels and seconds; x = 0 lies between the two sides.
#pragma once
#include "engine/geometry.h"
#include "gamecore/combat/combat_define.h"

struct HeroRow;

inline constexpr float IDLE_HERO_SCALE = 0.9f;
inline constexpr float IDLE_SCENE_MOVE_SPEED = 300, IDLE_SCENE_MOVE_SPEED_SWEEP = 900;
inline constexpr float IDLE_LINE_1_POS_Y = 454, IDLE_LINE_3_POS_Y = 354, IDLE_LINE_2_POS_Y = 254;
inline constexpr int kIdleSideSize = 5;

// Places from 1 to 5: the first two in front, the third in the middle.
Vec2 getIdleHeroPos(ForceType side, int index);
Vec2 getIdleSweepHeroPos(int index);  // in single file

// Who runs up to his target, and who strikes from where he stands.
enum class EIdleAttackType { Normal = 1, Missile };
EIdleAttackType attackRange(const HeroRow& hero);

// How far in front of its target an avatar stops for the skill of that index; 0 when it has no distance of its own.
int getIdleBeattackOffset(int avatarId, int skillIndex);
