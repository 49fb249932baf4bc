/*
 * Plays a few turns on one Field and compares the events each run returns, so state such as locks
 * and energy carries over from one run to the next.
 */
#include <gtest/gtest.h>

#include "combat_fixture.h"

TEST(Leitong, LocksOnlyWithHisPassive) {
  Field field;
  field.luck = 0;
  field.enemy(5);
  EXPECT_EQ(field.run(field.hero(2105, {0}, 1), 0), "7: R5 -98. ");
  EXPECT_EQ(field.run(field.hero(2105, {0, 2}, 4), 0), "7: R5 -196. 7: R5 +Suoding. ");
}

TEST(Zhaoyun, FirstAttackOfALifeIsSevenStrikesAndTenPointsGiveTheShield) {
  Field field;
  mxHero& zhaoyun = field.hero(2014, {0, 1, 2, 3});
  field.enemy(5);
  EXPECT_EQ(field.run(zhaoyun, 0),
            "9: R5 -100. 16: R5 -100. 23: R5 -100. 30: R5 -100. 37: R5 -100. 44: R5 -100. 51: R5 -100. ");
  EXPECT_EQ(field.run(zhaoyun, 0), "8: R5 -100. 8: R5 +Suoding. ");
  EXPECT_EQ(zhaoyun.energy.count, 8);
  const std::string locked = "R5 -150. ", again = "R5 -Suoding. ", renewed = "R5 +Suoding. ";
  // Each hit on a locked enemy does half as much again, then takes the old Suoding off before
  // putting on a new one.
  EXPECT_EQ(field.run(zhaoyun, 1), "39: " + locked + "39: " + again + "39: " + renewed + "47: " + locked + "47: " +
                                       again + "47: " + renewed + "56: " + locked + "56: " + again + "56: " + renewed);
  EXPECT_EQ(field.run(zhaoyun, 0),
            "8: " + locked + "8: " + again + "8: " + renewed + "27: L5 +ZhaoyunShield. 27: L5 +100. 27: L5 MP +30. ");
  // The shield's 25 and the lock's 50 are added, not multiplied: 175 a strike, and 7 x 175 = 1225
  // healed.
  EXPECT_TRUE(field.run(zhaoyun, 2).ends_with("51: R5 -175. 51: R5 +Hunmi. 88: L5 +1225. "));
}
