/*
 * Plays the grade race by touch: single fights for points, the series that decides on a new grade,
 * and the end of a season. The fixture either lets a player climb from the start or writes a
 * standing straight into GradeRaceInfo, then settles each battle as won or lost. What the result
 * windows tell is compared with the record. Chosen fights and series fights exclude each other, so
 * RaceState has to fit the helper that is called next. In a series record 1 stands for a win and 2
 * for a loss, and three of a kind end it.
 */
#include "gamebase/text.h"
#include "gamecore/combat_scene.h"
#include "gamecore/contests/grade_tables.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/grade/msg_grade.h"
#include "gamelogic/grade/parts.h"
#include "gamelogic/grade/screens.h"
#include "gamelogic/messages/ws_handler.h"
#include "in_contest.h"

namespace {
struct GradeRace : InContest {
  // The data has to be changed before the link is followed, since the window is opened on the new
  // standing. A series left out means that none of its fights has been fought.
  void stand(int grade, int score, int state, const std::string& series = "[]") {
    change(fillText(R"({"data": {"GradeRaceInfo": {"AchieveInfo": {"GradeId": %d, "Score": %d, "FightCount": 9},
                                                   "FightInfo": {"RaceState": %d, "UpgradeRecord": %s}}}})",
                    grade, score, state, series));
    follow("grade", "qnGradeWnd");
  }
  // He picks the opponent himself. The result window is named by the outcome, so a battle that
  // ends the other way is noticed in decide().
  void fightChosen(bool won) {
    tap("btnSelectFight");
    wait(0.5);
    tap("cell1/btnFight");
    tap("btnOk");
    decide(won, won ? "qnGradeWinWnd" : "qnGradeLoseWnd");
  }
  // There is no opponent to pick in a series: he accepts, and the search begins.
  void fightInSeries(bool won) {
    tap("btnUpgrade");
    wait(0.3);
    tap("btnAccept");
    decide(won, won ? "qnGradeWinWnd" : "qnGradeLoseWnd");
  }
};
}  // namespace

TEST_F(GradeRace, PointsASeriesANewGradeItsTargetAndTheEndOfTheSeason) {
  follow("grade", "qnGradeFirstWnd");
  play("until closed qnGradeFirstWnd");
  for (int wins = 1; wins <= 4; ++wins) {
    fightChosen(true);
    // Of the four wins only the third brings a bonus.
    EXPECT_EQ(sees("bonus"), wins == 3);
    const int told = toInt(read("lbChange")) + (wins == 3 ? toInt(read("lbBonus")) : 0);
    // lbScore shows the points from before the fight, so adding the change, and after the third
    // win the bonus too, has to give the score on record.
    EXPECT_EQ(toInt(read("lbScore")) + told, raceRecord().AchieveInfo.Score) << "after " << wins;
    // Both ways out of the result are tried: the back key after wins 1 and 3, the button after 2
    // and 4.
    wins % 2 ? back() : tap("btnReturn");
  }
  ASSERT_TRUE(sees("btnUpgrade") && !sees("btnSelectFight"));

  tap("btnUpgrade");
  wait(0.3);
  tap("btnAgain");
  wait(4);
  const int buff = raceRecord().fight().UpgradeBuffId;
  // The last digit of the buff's number names its row, so one ending in 3 has to be marked in
  // row3.
  EXPECT_TRUE(sees("row" + numText(buff % 10) + "/pick"));
  tap("btnAccept");
  wait(0.3);
  back();
  // The back key must not call off a search that is under way.
  ASSERT_TRUE(sees("match"));
  decide(true, "qnGradeWinWnd");
  // The buff that was drawn has to arrive in the battle, not just on the screen before it.
  EXPECT_EQ(g_CombatSystem->battle()->record.Info.Self.at(0).BuffList->at(0).Type, buff);
  EXPECT_EQ(read("lbSeries"), text(11820, 2));
  back();
  fightInSeries(false);
  back();
  fightInSeries(true);
  back();
  fightInSeries(true);
  // The third win alone confirms nothing; the request goes out when he leaves the result. So the
  // server's FV has to be raised before the back key below.
  EXPECT_FALSE(hasSent("GS_GradeRace_UpgradeConfirm_Req"));
  onServer().RoleBaseInfo.edit().FV = 30'000;  // no reason to leave grades out
  back();
  until("qnGradeChangeWnd");
  wait(1.2);
  tap("btnTouchTest");
  until("qnGradeChangeBigWnd");
  EXPECT_EQ(raceRecord().AchieveInfo.GradeId, 1);
  tap("btnTouchTest");
  EXPECT_EQ(read("card/lbTitle"), mxGradeTable.getNameById(2));

  tap("box2/btnItem");
  wait(1);
  backTo("qnGradeWnd");
  EXPECT_TRUE(sees("box2/taken"));
  tap("btnRecord");
  until("qnGradeLogWnd");
  // Four chosen wins and a series of win, loss, win, win make 7 of 8, which is 87.5%.
  EXPECT_EQ(read("lbRate") + read("lbResult#3"), "87.5%" + text(10038));
  tap("btnTouch#1");
  until("qnComBalanceDataWnd");
  back();
  back();

  const long long diamonds = owned(EMoneyType::Diamond);
  // The extra 60 seconds carry the clock past the end of the season and not just up to it.
  passDays((raceRecord().season().EndTm - calendarTime() + 60) / kSecondsPerDay);
  wait(1.5);
  EXPECT_TRUE(sees("seasonOver") && !sees("btnSelectFight"));
  back();
  passDays(1);
  follow("grade", "qnGradeSubjectWnd");
  EXPECT_EQ(read("lbLast"), text(11821, mxGradeTable.getNameById(2)));
  tap("btnGet");
  until("qnGradeWnd");
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds + 100);
  // The new season starts him at grade 1 again, while the window before it still named the old
  // grade 2.
  EXPECT_EQ(raceRecord().AchieveInfo.GradeId, 1);
}

TEST_F(GradeRace, ALostSeriesKeepsTheGradeOrCostsIt) {
  // This loss is the third, but there is a win among the fights: he keeps grade 6 and pays 40
  // points. Without a win, as in [2, 2] below, he falls to grade 5.
  stand(6, 300, EGradeRaceState::Upgrading, "[2, 1, 2]");
  fightInSeries(false);
  EXPECT_EQ(read("lbSeries"), text(11825));
  back();
  EXPECT_EQ(read("lbKept") + read("lbChange"), mxGradeTable.getNameById(6) + "-40");
  back();
  EXPECT_TRUE(top() == "qnGradeWnd" && sees("btnSelectFight"));
  back();

  // The back key closes the popup, and the drop is his all the same.
  stand(6, 300, EGradeRaceState::Upgrading, "[2, 2]");
  fightInSeries(false);
  tap("btnReturn");
  until("qnGradeChangeWnd");
  wait(4.6);
  EXPECT_EQ(read("lbTitle"), text(11829));
  back();
  EXPECT_EQ(raceRecord().AchieveInfo.GradeId, 5);
  back();
  EXPECT_TRUE(top() == "qnGradeWnd" && sees("btnSelectFight"));
}

TEST_F(GradeRace, AFightHasItsOwnGroundWhateverWasSetUpBefore) {
  // Preparing a campaign stage first sets up a scene of its own; the race must then draw from its
  // own list instead of reusing that one.
  GS_Force_FightPreview_Req(240005);
  until("qnEmbattleWnd");
  closeAllBut("qnMainWnd");
  stand(3, 100, EGradeRaceState::Grade);
  fightChosen(true);
  EXPECT_THAT(mxRandomSceneTable.getRecord(COMBAT_TYPE_GRADERACESELECT)->scenelist,
              testing::Contains(g_CombatSystem->combatSceneId));
}

TEST_F(GradeRace, AConfirmationThatIsLostTrapsNobody) {
  stand(3, 150, EGradeRaceState::Upgrading, "[2, 1, 1, 2]");
  fightInSeries(false);
  wait(0.6);
  g_WsMsgHandler->dropConnection();
  // With the line down the confirmation can't be answered. After the timeout the result is still
  // on top, so he can try again.
  g_Windows.clickBackSDK();
  wait(NET_TIMEOUT + 1);
  ASSERT_EQ(top(), "qnGradeLoseWnd");
  // Meanwhile the server has got it after all: the next answer tells of no change.
  fakeState();
  // Assigning the whole FightInfo also empties the record of the series, as if the confirmation
  // had been carried out.
  onServer().GradeRaceInfo.edit().FightInfo = {.RaceState = EGradeRaceState::Grade};
  driver.player().commit();
  back();
  EXPECT_TRUE(top() == "qnGradeWnd" && sees("btnSelectFight"));
  back();

  // A series that was won before the last login is confirmed at the first look.
  stand(3, 150, EGradeRaceState::UpgradSucess, "[1, 1, 1]");
  until("qnGradeChangeWnd");
}

TEST_F(GradeRace, TheSearchHearsOnlyItsOwnKindAndGivesUp) {
  stand(3, 150, EGradeRaceState::Upgrading);
  showGradeMatchWnd(EGradeFightType::Select);  // which the server refuses during a series
  wait(0.3);
  // This answer belongs to the other kind of fight. The open search has to ignore it: the clock
  // runs on and no battle starts.
  GS_GradeRace_UpgradeFightStart_Req();
  wait(3);
  EXPECT_TRUE(sees("lbClock") && !g_CombatSystem->battle());
  play("until closed qnGradeMatchWnd");
  EXPECT_EQ(toast(), text(11823));
}
