// The player's team and his formations.
#include "gamecore/formation/formation_tables.h"
#include "player.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class FormationTest : public PlayerTest {
 protected:
  // Bound while the fixture is being built, so g_Self and its formation must exist by then.
  mxFormationHandler& team = *g_Self->kFormation;
  void confirm(const char* layout) {
    // First the answer is counted as arrived, then its layout is taken over, as for a real answer.
    team.onLayoutAnswered();
    team.updateServerFormation(fromJson<BattleLayout>(parsed(layout)));
  }
};

TEST_F(FormationTest, IsSavedWheneverTheServerMayHaveAnother) {
  confirm(R"({"Layout": [1001]})");
  team.save();
  EXPECT_THAT(sent, IsEmpty());
  // Slots count from 1, so slot 1 is the first of the twelve numbers that are sent.
  team.slots[1] = 1002;
  team.save();
  EXPECT_THAT(sent, ElementsAre(R"(GS_Formation_SetLayout_Req {"Layout":[1002,0,0,0,0,0,0,0,0,0,0,0]})"));
  // The first team again, before the answer: what was confirmed is no longer what the server will have.
  team.slots[1] = 1001;
  team.save();
  EXPECT_THAT(sent, SizeIs(2));
  // One answer for each of the two requests. After the second the confirmed team equals the one on
  // the field, and saving sends nothing.
  confirm(R"({"Layout": [1002]})");
  confirm(R"({"Layout": [1001]})");
  team.save();
  EXPECT_THAT(sent, SizeIs(2));
  confirm("{}");
  EXPECT_TRUE(team.isEmpty());
}

TEST_F(FormationTest, FillsItselfWithTheBestFive) {
  // All want the first cell but the second and the fourth, who want the back row.
  enter(R"({"HeroList": [
    {"HeroBaseInfo": {"TemplateId": 2105, "FV": 9}}, {"HeroBaseInfo": {"TemplateId": 3014, "FV": 8}},
    {"HeroBaseInfo": {"TemplateId": 1001, "FV": 7}}, {"HeroBaseInfo": {"TemplateId": 2101, "FV": 6}},
    {"HeroBaseInfo": {"TemplateId": 77777, "FV": 5}}, {"HeroBaseInfo": {"TemplateId": 1012, "FV": 4}},
    {"HeroBaseInfo": {"TemplateId": 1002, "FV": 99}, "FashionAwake": {"MasterId": 3014}}]})");
  // The hero with 99 is left out, being bound to a master. The unknown 77777 is fifth by power and
  // takes that place without getting a cell, so 1012 is not called up and four heroes stand.
  team.onAutoFormation();
  EXPECT_THAT(sent, ElementsAre(R"(GS_Formation_SetLayout_Req {"Layout":[2105,0,0,0,1001,0,3014,0,2101,0,0,0]})"));
  EXPECT_EQ(team.getWorkingHeroCount(), 4);
}

TEST_F(FormationTest, RisesLevelByLevelAndGradeByGrade) {
  const mxTechHandler& tech = *g_Self->kTechHandler;
  // Enters the player anew for each question, with level 60, formation 1 and the given amount of
  // money 35. The text in items has to begin with a comma.
  const auto at = [&](int level, int grade, int exp, const std::string& items = "") {
    enter(R"({"RoleBaseInfo": {"Level": 60}, "FormationInfo": {"FormationList": [{"FormationId": 1, "Level": )" +
          numText(level) + R"(, "Grade": )" + numText(grade) + R"(}]}, "MoneyList": [{"Id": 35, "Count": )" +
          numText(exp) + "}]" + items + "}");
    return tech.getTechCanUpgrade(1);
  };
  const FormationGradeRow& step = *mxFormationGradeCsvTable.getRecordByGrade(1, 1);
  EXPECT_TRUE(at(1, 1, 99'999'999));
  // Without experience the level cannot rise.
  EXPECT_FALSE(at(1, 1, 0));
  EXPECT_FALSE(at(60, 9, 99'999'999));  // the player's own level
  EXPECT_FALSE(at(80, 9, 99'999'999));
  EXPECT_FALSE(at(step.lvl, 1, 99'999'999));  // first the next grade
  std::string items;
  for (const Award& cost : mxFormationGradeCsvTable.getRecordByGrade(1, 2)->costList)
    items += R"({"Id": )" + numText(cost.id) + R"(, "Count": )" + numText(cost.count) + "},";
  // Takes off the last comma, so the grade must have at least one cost. The check that follows
  // passes with no experience: a new grade is paid with items.
  items.pop_back();
  EXPECT_TRUE(at(step.lvl, 1, 0, R"(, "ItemList": [)" + items + "]"));
  // Formation 1 is already owned and 99 is not in the data, so neither can be activated.
  EXPECT_FALSE(tech.getTechCanActive(1));
  EXPECT_FALSE(tech.getTechCanActive(99));
}
