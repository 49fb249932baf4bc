// Setting up a team.
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/team/screens.h"
#include "tour.h"

TEST_F(Tour, TeamSetup) {
  // A 0 in Layout is a place without a hero: the first team fills all five, the second leaves
  // places two and five free, so a full and a partly filled team are both there.
  change(
      R"({"data": {"LayoutInfo": [{"Index": 1, "Name": "Wu Hu", "FormationId": 1, "Layout": [1002, 2002, 2014, 2009, 4010]},
                                     {"Index": 2, "Name": "Arena", "FormationId": 1, "Layout": [3014, 0, 1001, 3008, 0]}]}})");
  // The request brings the window up, so until() waits for it by name before a later step taps
  // anything inside.
  const auto open = [this] {
    GS_Force_FightPreview_Req(240005);
    until("qnEmbattleWnd");
  };
  visit({{"qnEmbattleWnd", open},
         {"qnEmbattleWnd speaking",
          [&] {
            open();
            tap("hero2014");
            wait(0.1);
            tap("hero2014");
          }},
         {"qnEmbattleWnd saved",
          [&] {
            open();
            tap("btnTeam");
          }},
         {"qnMainWnd formation", [] { showMain(EMainTab::Hero, 2); }},
         {"qnMainWnd teams",
          [this] {
            showMain(EMainTab::Hero, 2);
            wait(0.1);
            // The tab may already show the teams. btnEdit tells so, and btnTeam is then left
            // alone, as a tap might switch the view away again.
            if (!sees("btnEdit")) tap("btnTeam");
          }},
         {"qnMultEditWnd",
          [this] {
            showMultEditWnd();
            wait(0.1);
            hold("place2/card", 0.6);
          }},
         {"qnMultEditLayoutWnd", [] { showMultEditLayoutWnd(2); }},
         {"qnMultEditTechChangeWnd", [] { showMultEditTechChangeWnd(2, kIgnored); }}});
}

TEST_F(Tour, EveryOpponentsNameHasRoom) {
  for (const ELanguageType language : {ELanguageType::zh_cn, ELanguageType::en, ELanguageType::fr}) {
    setLanguageConfig(language);
    // Without this, until() could find the window of the language before and go on with that one.
    g_Windows.freeAllExistWin();
    GS_Force_FightPreview_Req(240005);
    until("qnEmbattleWnd");
    // Looked up anew in each pass, as the label of the pass before went with its window.
    auto& name = control<Label>("enemySide/lbName");
    for (const HeroRow& hero : mxHeroTable.records) {
      name.setText(hero.name.str());
      // The label has to be laid out with the new name before proofread() looks at it.
      g_Windows.top()->settle();
      EXPECT_THAT(proofread(name), testing::IsEmpty()) << hero.id;
    }
  }
}

TEST_F(Tour, Formations) {
  // Formations 1 and 2 are in the list and 4 is not, which is what the locked entry below rests
  // on.
  change(R"({"data": {"FormationInfo": {"FormationList": [
      {"FormationId": 1, "Level": 12, "Grade": 1, "ActSkill": {"SkillId": 101, "Level": 3}, "PasSkill": [102]},
      {"FormationId": 2, "Level": 20, "Grade": 1, "ActSkill": {"SkillId": 201, "Level": 4}, "PasSkill": [202, 203]}]}}})");
  const auto tech = [this](const std::string& formation, const std::string& tab) {
    // Copies both names, since the function outlives the call of tech(): with "formation2" and
    // "tabActSkill" it opens the window, taps formation2/btnCell and then tabActSkill.
    return [=, this] {
      showTechWnd();
      tap(formation + "/btnCell");
      tap(tab);
    };
  };
  visit({{"qnTechWnd", tech("formation1", "tabUpgrade")},
         {"qnTechWnd grade", tech("formation2", "tabUpgrade")},
         {"qnTechWnd locked", tech("formation4", "tabUpgrade")},
         {"qnTechWnd skill", tech("formation1", "tabActSkill")},
         {"qnTechWnd gate", tech("formation2", "tabActSkill")},
         {"qnTechChangeWnd",
          [this] {
            showTechChangeWnd();
            tap("formation2/btnCell");
          }},
         {"qnTechStarWnd", [] { showTechStarWnd({.Level = 2}, *mxFormationCsvTable.getRecord(1)); }},
         {"qnTechTipWnd", [] { showTechTipWnd(*mxFormationSkillCsvTable.getRecord(101)); }},
         {"qnShowNewTechWnd", [] { showNewTechWnd(2); }, {.seconds = 1.1}}});
}
