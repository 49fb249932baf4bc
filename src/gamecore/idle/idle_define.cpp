/*
 * Answers where fighters stand, who has to run up to his target and how far from it he stops. The
 * functions keep no state and read only their arguments and constant tables.
 */
#include "gamecore/idle/idle_define.h"

#include <algorithm>

#include "gamecore/hero/hero_table.h"

// The index is not checked and must lie within 1 to 5. Slots hold distances from the middle; the
// sign moves them away from the enemy, so one table serves both sides.
Vec2 getIdleHeroPos(ForceType side, int index) {
  constexpr Vec2 slots[kIdleSideSize] = {{70, IDLE_LINE_1_POS_Y},
                                         {70, IDLE_LINE_2_POS_Y},
                                         {160, IDLE_LINE_3_POS_Y},
                                         {250, IDLE_LINE_1_POS_Y},
                                         {250, IDLE_LINE_2_POS_Y}};
  const Vec2 slot = slots[index - 1];
  return {-towardsEnemy(side) * slot.x, slot.y};
}

// Place 1 is at -70, place 2 at -190 and place 5 at -550.
Vec2 getIdleSweepHeroPos(int index) { return {-70 - 120 * float(index - 1), IDLE_LINE_3_POS_Y}; }

// The scene sorts its sides by this value. Normal is the smaller, so those who run get the front
// places.
EIdleAttackType attackRange(const HeroRow& hero) {
  const bool shoots = hero.armsType == EArmsType::Archer || hero.armsType == EArmsType::Magic;
  return shoots ? EIdleAttackType::Missile : EIdleAttackType::Normal;
}

// Rows without a third number are for skill 0. Avatar 1005 gets 140 for skill 0, 200 for skill 1
// and 0 for skill 2.
int getIdleBeattackOffset(int avatarId, int skillIndex) {
  struct Reach {
    int avatarId, offset, skillIndex = 0;
  };
  // clang-format off
  static constexpr Reach reaches[] = {
      {1001, 120}, {1002, 150}, {1005, 140}, {1007, 120}, {1008, 120}, {1009, 150}, {1011, 110}, {1012, 150}, {1014, 160},
      {1016, 150}, {1023, 100}, {1101, 100}, {2001, 100}, {2002, 130}, {2004, 100}, {2007, 100}, {2010, 100}, {2012, 150},
      {2013, 80},  {2014, 110}, {2015, 120}, {2017, 120}, {2019, 100}, {2020, 80},  {2101, 120}, {2103, 120}, {2104, 115},
      {2105, 100}, {3002, 200}, {3003, 100}, {3004, 150}, {30041, 100}, {3007, 150}, {3010, 130}, {3012, 130}, {3014, 100},
      {3016, 100}, {3017, 200}, {3018, 110}, {3021, 250}, {3101, 100}, {3102, 100}, {3103, 80},  {4001, 100}, {4004, 110},
      {4006, 130}, {4008, 130}, {4009, 80},  {4010, 80},  {4011, 120}, {4018, 80},  {4020, 100}, {4101, 90},  {4102, 90},
      {4103, 100}, {17, 100},   {301, 300},  {302, 300},  {303, 300},
      {1005, 200, 1}, {1105, 100, 2}, {3008, 80, 2}};
  // clang-format on
  const Reach* const found = std::ranges::find_if(
      reaches, [=](const Reach& reach) { return reach.avatarId == avatarId && reach.skillIndex == skillIndex; });
  return found == std::end(reaches) ? 0 : found->offset;
}
