/*
 * Checks the lookup between enum members, their names and their numbers, and that three enums use
 * no number twice.
 */
#include "gamebase/types.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/player/new_tag_handler.h"

#include <gtest/gtest.h>

#include <set>

TEST(Enum, KnowsItsMembersByNameAndNumber) {
  EXPECT_EQ(enumName<EMoneyType>(EMoneyType::PrayLanternCoin), "PrayLanternCoin");
  EXPECT_EQ(enumValue<EFuncType>("SmeltGemCompose"), 183);
  // An unknown number gives an empty name; an unknown name gives no value at all.
  EXPECT_EQ(enumName<ELanguageType>(99), "");
  EXPECT_FALSE(enumValue<EChannelType>("unknown"));
  EXPECT_EQ(enumMembers<ENewTagType>().size(), 46u);
  EXPECT_EQ(enumMembers<EItemGetWayType>().back().value, 49);
}

// Two features under one number would open, mark and announce each other.
template <class E>
void expectDistinct() {
  std::set<int> values;
  // insert reports false for a number already taken, so the message names the later member of a
  // clashing pair.
  for (const EnumMember& member : enumMembers<E>()) EXPECT_TRUE(values.insert(member.value).second) << member.name;
}
TEST(Enum, GivesEveryMemberItsOwnNumber) {
  expectDistinct<EFuncType>();
  expectDistinct<EMoneyType>();
  expectDistinct<EOperateType>();
}
