// Formations, the team's own page and saved teams, by touch, against the practice server.
#include "engine/edit_box.h"
#include "gamebase/text.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/team/screens.h"
#include "in_game.h"
#include "practice/player.h"

namespace {
using Team = std::vector<int>;

// Plays the formation windows, the team page and the saved teams by touch, and compares what the
// client shows with what the practice server holds. A test usually edits the server's formation
// through kept(), passes it on with change("{}") and reads the open window, which has to follow
// without being reopened. press() clears the log before it taps, so a later hasSent() speaks of
// that press alone. kept() counts places in the list from 1, not formation ids, and at() throws if
// that place does not exist yet.
class FormationWindows : public InGame {
 protected:
  FormationWindows() { enter(kVeteran); }

  static const FormationDetail& formation(int id) { return *g_Self->kFormation->getFormationDetail(id); }
  FormationDetail& kept(size_t number) {
    return driver.player().data.FormationInfo.edit().FormationList.at(number - 1);
  }
  void press(const std::string& control) {
    log.lines.clear();
    tap(control);
    wait(0.4);
  }
  void back() { g_Windows.top()->hide(); }
  void saveAs(const std::string& name) {
    g_Windows.top()->at<EditBox>("edName").setText(name);
    press("btnSave");
  }
  // Appended behind the one formation the player starts with, so that kept(2) and formation id 2
  // mean the same entry.
  void openSecondFormation() {
    driver.player().data.FormationInfo.edit().FormationList.push_back({2, 1, 1, {201, 1}, {}});
    change("{}");
  }
};
}  // namespace

TEST_F(FormationWindows, AFormationIsActivatedRaisedAndUsed) {
  showTechWnd();
  press("formation2/btnCell");
  EXPECT_FALSE(sees("btnUse"));
  press("tabActSkill");
  EXPECT_EQ(toast(), text(10015));
  // Without the goods the press sends nothing and shows where to get them; back() closes that
  // window before the goods are given.
  press("btnUpgrade");
  EXPECT_FALSE(hasSent("GS_Formation_Activate_Req"));
  EXPECT_TRUE(isShown("qnGetWayWnd"));
  back();

  change(R"({"give": [[3, 4017402, 15]]})");
  press("btnUpgrade");
  // Activation brings its own window, which must be gone before btnUpgrade can be reached again.
  play("wait 1\ntap btnTouchTest\nuntil closed qnShowNewTechWnd");
  press("btnUpgrade");
  EXPECT_EQ(read("lbLevel"), text(10014, 2));
  press("btnUse");
  EXPECT_EQ(g_GameData->BattleLayout->FormationId, 2);
  EXPECT_FALSE(sees("btnUse"));

  // At level 20 the grade holds the level back: btnUpgrade gives way to btnGrade and returns once
  // the grade is 2.
  kept(2).Level = 20;
  change("{}");
  EXPECT_FALSE(sees("btnUpgrade"));
  press("btnGrade");
  EXPECT_EQ(formation(2).Grade, 2);
  EXPECT_TRUE(sees("btnUpgrade"));

  kept(2).Level = 70;
  change("{}");
  press("btnUpgrade");
  EXPECT_EQ(toast(), text(10315));
  EXPECT_FALSE(hasSent("GS_Formation_LevelUpgrade_Req"));
  kept(2).Level = 80;
  change("{}");
  EXPECT_TRUE(sees("lbMax"));
  EXPECT_FALSE(sees("btnUpgrade"));
}

TEST_F(FormationWindows, OnlyTheSkillThatRoseIsCelebrated) {
  openSecondFormation();
  kept(1).ActSkill.Level = 0;  // the first level never fails
  kept(2).ActSkill.Level = 2;
  change(R"({"give": [[3, 4018401, 10]]})");
  showTechWnd();
  press("tabActSkill");
  press("btnLevel");
  play("until window qnShowTechStarWnd\nwait 2.2\ntap btnConfirm");
  // The second formation's skill stands at 2 and the first has just reached 1. Moving from one to
  // the other shows a higher number, but nothing rose, so there must be no celebration.
  press("formation2/btnCell");
  EXPECT_FALSE(isShown("qnShowTechStarWnd"));

  kept(2).ActSkill.Level = 4;
  change("{}");
  EXPECT_EQ(read("lbGate"), text(11867, 50));
  kept(2).ActSkill.Level = 12;
  change("{}");
  EXPECT_TRUE(sees("lbMax"));
  EXPECT_FALSE(sees("btnLevel"));
}

TEST_F(FormationWindows, ThePageChangesTeamAndFormationAndSharesThem) {
  openSecondFormation();
  showMain(EMainTab::Hero, 2);
  wait(0.5);
  press("own/slot3");
  // Slots are counted from 1 on the page and from 0 in Layout, so slot3 is at(2); 0 means an empty
  // place.
  EXPECT_EQ(g_GameData->BattleLayout->Layout.at(2), 0);
  EXPECT_FALSE(sees("own/slot3/nodeName"));

  press("legend/button");
  press("formation3/btnCell");
  EXPECT_EQ(toast(), text(10015));
  EXPECT_FALSE(sees("btnChange"));
  press("formation2/btnCell");
  press("btnChange");
  EXPECT_EQ(g_GameData->BattleLayout->FormationId, 2);
  EXPECT_TRUE(isShown("qnTechChangeWnd"));
  // The window stays open after the change, but the formation shown is now the one in use, so
  // there is nothing left to change.
  EXPECT_FALSE(sees("btnChange"));
  back();

  press("btnShare/button");
  EXPECT_FALSE(hasSent("CS_Chat_FormationShare_Req"));
  press("btnOk");
  EXPECT_TRUE(hasSent("CS_Chat_FormationShare_Req"));
}

TEST_F(FormationWindows, TeamsAreSavedSortedRenamedAndRemoved) {
  openSecondFormation();
  change(
      R"({"data": {"LayoutInfo": [{"Index": 1, "Name": "First", "FormationId": 1, "Layout": [2014, 0, 0, 0, 0]}]}})");
  // A reference, so that the checks below see each later change of the client's list.
  const std::vector<LayoutInfo>& teams = g_GameData->LayoutInfo;
  showMain(EMainTab::Hero, 2);
  play("wait 0.5\ntap btnTeam\ntap btnEdit\ntap place3/locked");
  EXPECT_EQ(toast(), text(13070));
  EXPECT_FALSE(isShown("qnMultEditLayoutWnd"));
  press("place2/card");
  // The first three names are refused for themselves. "Second" is a good name, but no hero has
  // been chosen yet.
  for (const auto& [name, refusal] : {std::pair{" ", 10763}, {"abc", 11586}, {"a.b.c", 10764}, {"Second", 10198}}) {
    saveAs(name);
    EXPECT_EQ(toast(), text(refusal)) << name;
    wait(3);
  }
  // Choosing a hero alters the draft alone; no request goes out before the team is saved.
  press("hero2014");
  EXPECT_FALSE(hasSent("GS_Formation_SetLayout_Req"));
  // One hero, 2014, in the first place makes the same team as "First", so it is refused until
  // another hero and formation 2 set it apart.
  saveAs("Second");
  EXPECT_EQ(toast(), text(11897));
  play("tap hero1002\ntap legend/button\ntap formation2/btnCell\ntap btnChange");
  // The blanks around the name are cut off, as place1/lbName shows further down.
  saveAs(" Second ");
  ASSERT_EQ(teams.size(), 2u);
  EXPECT_EQ(teams[1].Layout, (Team{2014, 1002, 0, 0, 0}));
  EXPECT_EQ(teams[1].FormationId, 2);

  // A hold of 0.6 seconds brings out the buttons of a card. After btnTop "Second" is in place 1
  // and "First" in place 2, so the renaming meets the one and the removal the other.
  hold("place2/card", 0.6);
  press("place2/btnTop");
  EXPECT_EQ(read("place1/lbName"), "Second");
  hold("place1/card", 0.6);
  press("place1/btnName");
  g_Windows.top()->at<EditBox>("edName").setText("Arena");
  press("btnOk");
  hold("place2/card", 0.6);
  press("place2/btnRemove");
  press("btnYellow");
  ASSERT_EQ(teams.size(), 1u);
  back();
  EXPECT_EQ(read("listTeams/lbName"), "Arena");
}
