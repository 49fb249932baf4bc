// What every part of a battle shares: modes, sides, the grid, timings and the names of motions.
//
// Each side stands on a 3 x 3 grid. Slots 1 to 3 are the column nearest the enemy, 4 to 6 the middle, 7 to 9 the back;
// within a column they run from the top of the screen down, so that 1, 4, 7 form one row towards the enemy.
#pragma once
#include <string_view>

#include "engine/geometry.h"
#include "gamebase/types.h"
#include "gamecore/combat/battle_time.h"

enum CombatType : int {
  COMBAT_TYPE_UNKNOWN = 0,
  COMBAT_TYPE_IDLE = 1,
  COMBAT_TYPE_ARENA = 2,
  COMBAT_TYPE_BGZ = 3,
  COMBAT_TYPE_PATA = 7,
  COMBAT_TYPE_LOCALTEST = 8,
  COMBAT_TYPE_TRIAL1 = 12,
  COMBAT_TYPE_TRIAL2,
  COMBAT_TYPE_TRIAL3,
  COMBAT_TYPE_TRIAL4,
  COMBAT_TYPE_FRIEND = 17,
  COMBAT_TYPE_LEGIONBOSS = 18,
  COMBAT_TYPE_WORLDBOSS = 21,
  COMBAT_TYPE_FORCE = 37,
  COMBAT_TYPE_FORCEELITE = 39,
  COMBAT_TYPE_GRADERACERANDOM = 40,
  COMBAT_TYPE_GRADERACESELECT,
  COMBAT_TYPE_GRADERACEUPGRADE,
  COMBAT_TYPE_BLOODY = 50,
  COMBAT_TYPE_MIRAGE = 51,
  COMBAT_TYPE_TRIALBOSS1 = 52,
  COMBAT_TYPE_TRIALBOSS2,
  COMBAT_TYPE_TRIALBOSS3,
};
constexpr bool isCombatTypeTrial(int type) { return type >= COMBAT_TYPE_TRIAL1 && type <= COMBAT_TYPE_TRIAL4; }
constexpr bool isCombatTypeTrialBoss(int type) {
  return type >= COMBAT_TYPE_TRIALBOSS1 && type <= COMBAT_TYPE_TRIALBOSS3;
}
// Player against player.
constexpr bool isPvPCombatType(int type) {
  return type == COMBAT_TYPE_ARENA || type == COMBAT_TYPE_FRIEND || type == COMBAT_TYPE_BLOODY ||
         (type >= COMBAT_TYPE_GRADERACERANDOM && type <= COMBAT_TYPE_GRADERACEUPGRADE);
}

// The player stands on the left.
enum class ForceType { Left = 1, Right = 2 };
constexpr ForceType getFlipForceType(ForceType side) {
  return side == ForceType::Left ? ForceType::Right : ForceType::Left;
}
// +1 where x grows towards the enemy.
constexpr float towardsEnemy(ForceType side) { return side == ForceType::Left ? 1.f : -1.f; }

inline constexpr double COMBAT_SPEED[] = {1.3, 2.5};

inline constexpr Ticks FIGHT_CHARGE_TIME = 0.06_s;
inline constexpr Ticks FIGHT_RETREAT_TIME = 0.06_s;
inline constexpr Ticks FIGHT_NORMAL_WAIT_TIME = 0.06_s;
inline constexpr Ticks FIGHT_RANGEWAIT_TIME = 0.4_s;
inline constexpr Ticks BIGSKILL_FLASH_TIME = 2860;  // 1.1 s x 1.3 / 1.5: the card of a hero of the player flashes
inline constexpr Ticks COMBAT_DEATHATTACK_HITFRAME = 31_f;
inline constexpr Ticks COMBAT_DEATHATTACK_EFFECT_TIME = 47_f;
inline constexpr int COMBAT_DEATHATTACK_EFFECT = 4001;
inline constexpr std::string_view COMBAT_DEATHATTACK_SOUND = "audio/sound/dw_rise_normal.mp3";
inline constexpr float MISSILE_SPEED = 1200;  // units per second of motion

enum class EDamageResult { Immune = 1, Unhit, Hit, Violent };
enum class EQTEEval { Bad, Good, Great, Perfect };
inline constexpr int COMBAT_QTE_MAX_COMBO = 5;
inline constexpr int COMBAT_QTE_ROUND_PROTECT = 3;
enum class EPathType { Line = 1, Bezier };
enum class EQiziType { None, Hei, Bai };  // go stones: none, black, white

// Motions of the figures. All bodies keep the same beat, so the lengths belong to the rules and not to the pictures.
inline constexpr std::string_view ANIMATION_SEQUENCE_IDLE = "idle", ANIMATION_SEQUENCE_IDLE2 = "idle2",
                                  ANIMATION_SEQUENCE_WEAK = "weak", ANIMATION_SEQUENCE_RUN = "run",
                                  ANIMATION_SEQUENCE_SHOW = "show", ANIMATION_SEQUENCE_PHYATTACK = "phyattack",
                                  ANIMATION_SEQUENCE_SKILL1 = "skill1", ANIMATION_SEQUENCE_SKILL1_2 = "skill1_2",
                                  ANIMATION_SEQUENCE_SKILL2 = "skill2", ANIMATION_SEQUENCE_SKILL3 = "skill3",
                                  ANIMATION_SEQUENCE_SKILL4 = "skill4", ANIMATION_SEQUENCE_SKILL5 = "skill5",
                                  ANIMATION_SEQUENCE_DODGE = "dodge", ANIMATION_SEQUENCE_BEHIT = "behit",
                                  ANIMATION_SEQUENCE_BLOCK = "block", ANIMATION_SEQUENCE_DIE = "die",
                                  ANIMATION_SEQUENCE_WIN = "win";
// A variant, such as "skill1_1", is as long as its motion. 0 for an unknown one.
Ticks sequenceTime(std::string_view name);
// What is left of a motion once its stroke has come down, however early that was; 0 for one without a stroke.
Ticks timeAfterStroke(std::string_view name);

// ---- Places on the battlefield (720 x 1480, y grows upwards) ----
constexpr bool isGridSlot(int slot) { return slot >= 1 && slot <= 9; }
// 1 to 3 from the top of the screen down; 0 outside the grid.
constexpr int getTargetFormationRow(int slot) { return isGridSlot(slot) ? (slot - 1) % 3 + 1 : 0; }
// 1 the front, 3 the back; 0 outside the grid.
constexpr int getTargetFormationColumn(int slot) { return isGridSlot(slot) ? (slot - 1) / 3 + 1 : 0; }

Vec2 getCombatHeroPos(ForceType side, int slot);
// In these names the word Row stands for a column of the grid and the word Line for a row.
Vec2 getFormationCenterPos(ForceType side, float dx = 0);
Vec2 getFormationCenterFrontPos(ForceType side, float dx = 80);
Vec2 getFormationRowCenterPos(ForceType side, int slot);
Vec2 getFormationLineFristPos(ForceType side, int slot);
Vec2 getFormationRowFrontPos(ForceType side, int slot, float dx = 100);
int getCombatFormationLine(float y);
int getLineZOrder(float y);
// The order in which heroes cover each other: lower rows in front, the right side above the left.
int getHeroZOrder(ForceType side, int slot);
