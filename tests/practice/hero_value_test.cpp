/*
 * Checks how countHero turns a hero's data into his fighting value, and what makeNpcTeam puts into
 * an enemy team. The first test changes one source of strength at a time on a copy of the same
 * hero, counts the copy again and compares it with the untouched one.
 */
#include "practice/hero_value.h"

#include <gtest/gtest.h>

#include "engine/lists.h"
#include "game_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "practice/teams.h"

class HeroValue : public GameTables {};

TEST_F(HeroValue, GrowsWithEveryRaise) {
  const HeroInfo hero = makeUnit(1008, 30);
  ASSERT_EQ(hero.AttrList.size(), 15u);
  EXPECT_EQ(hero.SkillList.at(2).Level, 30);
  EXPECT_EQ(hero.SkillList.at(4).Level, 0);  // opens at a later quality

  const auto fate = findIn(mxFateHeroTable.records, 1008, &HeroFateRow::hid);
  const struct {
    const char* what;
    void (*raise)(HeroInfo& hero);
  } raises[] = {
      {"level", [](HeroInfo& h) { ++h.HeroBaseInfo.Level; }},
      {"quality", [](HeroInfo& h) { ++h.HeroBaseInfo.QualityLevel; }},
      {"star", [](HeroInfo& h) { ++h.HeroBaseInfo.Star; }},
      {"skill", [](HeroInfo& h) { ++h.SkillList.at(0).Level; }},
      {"training",
       [](HeroInfo& h) {
         h.Xiulian.AttrList = {{EAttrType::VIT, EAttrAdditionType::Fixed, 20}};
       }},
      {"equipment",
       [](HeroInfo& h) {
         h.EquipList.resize(1);
         h.EquipList[0].Equip.AttrInfo.MAttr = {{EAttrType::PhysicAttack, EAttrAdditionType::Fixed, 50}};
       }},
  };
  // A fresh copy for each row keeps the raises from adding up. A raise only alters what goes into
  // the count, so FV must not be read before countHero has run.
  for (const auto& [what, raise] : raises) {
    HeroInfo raised = hero;
    raise(raised);
    countHero(raised);
    EXPECT_GT(raised.HeroBaseInfo.FV, hero.HeroBaseInfo.FV) << what;
  }
  HeroInfo fated = hero;
  fated.FateHeroList = {{fate->id, 1}};
  countHero(fated);
  // A ratio from 1.04 to 1.06 passes: an attribute of 1000 has to become 1040 to 1060.
  EXPECT_NEAR(findAttr(fated.AttrList, fate->attrType)->value / findAttr(hero.AttrList, fate->attrType)->value, 1.05,
              0.01);
}

TEST_F(HeroValue, EnemiesAreAsStrongAsTheirStageSays) {
  const BattleTeam team = makeNpcTeam({.p1 = 2, .p5 = 4102, .boss = 5, .lv = 3, .diff = 0.5}, true);
  ASSERT_EQ(team.HeroList.size(), 2u);
  EXPECT_EQ(team.Factor, 2);
  EXPECT_EQ(team.HeroList[0].State, 0);
  EXPECT_EQ(team.HeroList[1].State, EBattleHeroState::Boss);
  EXPECT_EQ(team.HeroList[1].SkillList.at(0).Level, 3);
}
