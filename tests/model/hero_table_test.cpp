/*
 * Pins down the figures and texts that the hero tables return, both for ordinary levels and for
 * ids or levels outside their range. The tables are global objects which these tests only query,
 * so the tests don't depend on one another's order. Expected values are literals, so a change in
 * the game data shows up here as well as a change in the lookup code.
 */
#include "gamecore/hero/hero_table.h"

#include <gtest/gtest.h>

#include "game_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "in_language.h"

namespace {
// Fixes the language, because quality names and hero names are compared with literal English
// words.
class HeroTables : public GameTables {
 protected:
  InLanguage english{ELanguageType::en};
};
}  // namespace

TEST_F(HeroTables, LevelsCostWhatTheyShould) {
  EXPECT_EQ(mxHeroLevelUpgradeTable.getExp(1, 99), 21'782'130);
  EXPECT_EQ(mxHeroLevelUpgradeTable.getExp(99, 5), 2'250'000);
  EXPECT_EQ(mxHeroLevelUpgradeTable.getExp(100, 1), 0);
  EXPECT_EQ(mxHeroLevelUpgradeTable.getHeroSkillMinLevel(5), 6);
  // Level 100 can never be reached for a skill, which is told by a minimum level one above the
  // highest role level.
  EXPECT_EQ(mxHeroLevelUpgradeTable.getHeroSkillMinLevel(100), MAX_ROLE_LEVEL + 1);
}

TEST_F(HeroTables, QualityStepsLieWithinColours) {
  const struct {
    int level, quality, step;
    // True only where a new colour begins, as at 6 and 21. Level 1 also has step 0, but no colour
    // comes before it.
    bool changes;
    const char* name;
  } cases[] = {{1, EQuality::Green, 0, false, "Green"}, {6, EQuality::Blue, 0, true, "Blue"},
               {7, EQuality::Blue, 1, false, "Blue+1"}, {12, EQuality::Purple, 1, false, "Purple+1"},
               {21, EQuality::Golden, 0, true, "Gold"}, {60, EQuality::Colour, 9, false, "Colourful+9"},
               {61, EQuality::Blue, 0, false, "Green"}};
  for (const auto& [level, quality, step, changes, name] : cases) {
    const QualityStep found = mxHeroQualityTable.exchangeHeroQuality(level);
    EXPECT_EQ(found.quality, quality) << level;
    EXPECT_EQ(found.step, step) << level;
    EXPECT_EQ(mxHeroQualityTable.changeColor(level), changes) << level;
    EXPECT_EQ(mxHeroQualityTable.getHeroQualityName(level), name) << level;
    EXPECT_EQ(mxHeroQualityTable.getHeroFrameTex(level), getOtherFrameTex(quality)) << level;
  }
}

TEST_F(HeroTables, StarsAreBoughtStepByStep) {
  // The parentheses keep the macro from splitting the braces at their comma.
  EXPECT_EQ(mxHeroStarUpgradeTable.getHeroComposeNeed(1101), (FragAndSoul{5, 0}));
  EXPECT_EQ(mxHeroStarUpgradeTable.getHeroComposeNeed(1008), (FragAndSoul{20, 45}));
  EXPECT_EQ(mxHeroStarUpgradeTable.getHeroComposeNeed(1001), (FragAndSoul{80, 125}));
  EXPECT_EQ(mxHeroStarUpgradeTable.getHeroStarNeed(3, 7), (FragAndSoul{10, 50}));
  EXPECT_EQ(mxHeroStarUpgradeTable.getHeroStarNeed(8, 0), (FragAndSoul{0, 0}));
}

TEST_F(HeroTables, SkillPointsGoToEachSkillInTurn) {
  EXPECT_EQ(mxHeroSkillUpgradeTable.getHeroSkillNeedPoint(19, 21), 3);
  // The first skill's next level costs 30; the second takes ten levels at 1 each.
  EXPECT_EQ(mxHeroSkillUpgradeTable.getHeroSkillFastPoint(std::vector{45, 5, 0}, 60, 10), 10);
  // The next level from 45 costs 30, more than the 10 passed in, so the result may exceed that
  // figure.
  EXPECT_EQ(mxHeroSkillUpgradeTable.getHeroSkillFastPoint(std::vector{45, 50}, 60, 10), 30);
  // A skill at level 0 is not raised; with nothing else to raise, the answer is a sum nobody can
  // pay.
  EXPECT_EQ(mxHeroSkillUpgradeTable.getHeroSkillFastPoint(std::vector{0}, 60, 10), 99'999'999);
}

TEST_F(HeroTables, SkillTextsShowTheValueAtALevel) {
  const HeroSkillRow& stone = *mxHeroSkillTable.getRecord(150);
  const struct {
    int level;
    const char *current, *next;
  } cases[] = {{0, "100% +30", ""}, {5, "100% +70", "100% +120"}};
  for (const auto& [level, current, next] : cases) {
    const SkillLabel label = mxHeroSkillTable.getSkillLabel(level, stone);
    EXPECT_NE(label.current.find(current), std::string::npos) << label.current;
    EXPECT_NE(label.next.find(next), std::string::npos) << label.next;
    // Searching for an empty text succeeds in any string, so the check above proves nothing at
    // level 0. This one does.
    EXPECT_EQ(label.next.empty(), level == 0);
  }
  HeroSkillRow row;
  // Percent signs and a bracketed number are plain text here and must come through unchanged.
  row.descBase.key = "Below 35%, half (50%).";
  EXPECT_EQ(mxHeroSkillTable.getSkillFashionLabel(row), row.descBase.key);
}

TEST_F(HeroTables, AwakeningSlotsGrowWithThePlayer) {
  const struct {
    int level;
    // Slots open now, the next level that opens more, and the number open then: at 65 there are 2,
    // and level 70 makes them 3. Zeros mean that no next step is named.
    AwakeSlots slots;
  } cases[] = {{39, {1, 0, 0}}, {40, {1, 60, 2}}, {65, {2, 70, 3}}, {90, {5, 0, 0}}};
  for (const auto& [level, slots] : cases) EXPECT_EQ(mxHeroFashionUnlockTable.getLockNum(level), slots) << level;
}

TEST_F(HeroTables, UnknownUnitsHaveNeutralAnswers) {
  EXPECT_EQ(mxHeroTable.getHeroRarity(777), 1);
  EXPECT_EQ(mxHeroTable.getHeroSkillId(1001, 6), 0);
  EXPECT_FALSE(mxHeroTable.isHeroReleased(2));  // a soldier
  EXPECT_EQ(resourceView(EResourceType::HeroFrag, 1001).name, "Cao Cao");
  EXPECT_EQ(resourceView(EResourceType::Hero, 777).quality, EQuality::Orange);
  EXPECT_EQ(mxHeroBuffTable.getBuffDesc(777), getStringTable(10296));
  EXPECT_EQ(mxHeroAvatarSoundTable.getSound(1001, "phyattack").sound, "");
}
