/*
 * Goes through the modes beside the campaign: elite stages, trials, trial bosses, the tower and
 * the world boss. Most tests enter by the mode's button, fight through setUpAndFight() and then
 * sweep, buy or leave, while the counts on the screen, the player's purse and the requests sent
 * tell whether each step was right. Periods and progress are set beforehand, either as a patch
 * given to change() or by writing into the practice player's data and sending an empty patch after
 * it.
 */
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/modes/trial_handler.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamelogic/bosses/msg_world.h"
#include "gamelogic/combat/result/battle_stats.h"
#include "gamelogic/trials/screens.h"
#include "in_modes.h"
#include "practice/social/mail.h"

namespace {
struct WorldModes : InModes {
  WorldModes() { change(R"({"give": [[1, 4, 300]]})"); }

  static int floor() { return g_GameData->PataInfo->Level; }
  // Touches nothing: it gives the awards three seconds to come and then waits until none is on
  // top. It returns as well if none has come.
  void closeAwards() {
    wait(3);
    while (top().starts_with("qnAward")) wait(0.2);
  }
  void buyOneAttempt() {
    until("qnBuyCombatWnd");
    wait(0.3);
    tap("btnOk");
    wait(0.3);
  }
  // The offer comes up in the middle of the fight, so that window, not a result, is what the fight
  // is run to.
  void reachTheOfferOfASecondLife() {
    tap("btnFight");
    setUpAndFight("qnWorldBossRebornWnd");
  }
};
}  // namespace

TEST_F(WorldModes, EliteStagesAreFoughtInOrderAndSwept) {
  enterMode("btnElite", "qnForceEliteWnd");
  tap("stage3/btnStage");
  EXPECT_EQ(read("lbLock"), text(11592));
  // Leads from the locked stage to the one that is to be fought first; the fight below starts
  // there.
  tap("btnLockGoto");
  const long long vigor = owned(EMoneyType::Tili);
  tap("btnBigFight");
  setUpAndFight();
  tap("btnNext");  // straight on to the second
  until("qnEmbattleWnd");
  EXPECT_EQ(at(sent("GS_ForceElite_FightPreview_Req"), "LevelId"), 1002);
  tap("btnClose");

  tap("stage1/btnStage");
  tap("btnBatchSweep");
  until("qnForceEliteSweepWnd");
  wait(3);
  // A batch is five sweeps, one line for each.
  EXPECT_TRUE(sees("sweep5") && !sees("sweep6"));
  tap("btnOnce");
  wait(1);
  EXPECT_EQ(read("sweep1/lbTitle"), text(10143));
  // One fight, five sweeps in the batch and one more make seven, at 20 each.
  EXPECT_EQ(owned(EMoneyType::Tili), vigor - 7 * 20);
}

TEST_F(WorldModes, AClosedEliteChapterLeadsToTheCampaign) {
  change(R"({"data": {"ForceInfo": {"LevelId": 90001}, "ForceEliteInfo": {"LevelId": 1005}}})");
  showForceEliteWnd();
  EXPECT_EQ(read("lbLock"), text(10092, 10));
  EXPECT_FALSE(g_Self->kForceEliteHandler->hasRedPoint());
  tap("btnLockGoto");
  EXPECT_FALSE(isShown("qnForceEliteWnd"));

  change(R"({"data": {"ForceEliteInfo": {"LevelId": 99001}}})");
  showForceEliteWnd();
  EXPECT_FALSE(sees("btnFight") || sees("btnBigFight") || sees("btnLockGoto"));
}

TEST_F(WorldModes, EveryTrialIsWonAndThenSweptAndBought) {
  enterMode("btnTrial", "qnTrialWnd");
  for (int type = 1; type <= 4; ++type) {
    tap("btnTrial" + numText(type));
    until("qnTrialDetailWnd");
    EXPECT_FALSE(sees("btnSweep"));
    tap("btnFight");
    setUpAndFight();
    // The four combat types must follow one another without a gap: the third trial is
    // COMBAT_TYPE_TRIAL1 + 2.
    EXPECT_EQ(g_CombatSystem->combatData.combatType, COMBAT_TYPE_TRIAL1 + type - 1);
    tap("btnReturn");
    wait(0.3);
    EXPECT_EQ(read("lbLevel"), text(11591, 2));
    // The last one stays open, as the sweep below starts from its window.
    if (type < 4) tap("btnClose");
  }
  const long long gold = owned(EMoneyType::Gold);
  tap("btnSweep");
  closeAwards();
  EXPECT_GT(owned(EMoneyType::Gold), gold);
  EXPECT_EQ(read("lbCount"), text(11609) + "2");
  // The attempts are used up, so the button offers one for sale instead of starting a fight. With
  // it the count stands at one of three.
  tap("btnFight");
  buyOneAttempt();
  EXPECT_EQ(read("lbCount"), text(10279) + "1/3");
}

TEST_F(WorldModes, ATrialOutsideItsPeriod) {
  std::vector<TrialState>& trials = driver.player().data.TrialInfo.edit().TrialList;
  // The first trial begins in ten minutes and the second ended a second ago. Before the beginning
  // a touch only tells the time left and sends nothing; after the end the data are asked for anew,
  // once.
  trials[0].StartTm = calendarTime() + 600;
  trials[1].EndTm = calendarTime() - 1;
  change("{}");
  execLink("trial_1");
  EXPECT_EQ(toast(), g_Self->kTrialHandler->getLeftTime(ETrialType::RoundKill));
  EXPECT_FALSE(hasSent("GS_Trial_FightPreview_Req") || hasSent("GS_Trial_Data_Req"));
  tap("btnTrial2");
  EXPECT_EQ(timesSent("GS_Trial_Data_Req"), 1);
}

TEST_F(WorldModes, ATrialBossIsFoughtOnHisDayAndSwept) {
  enterMode("btnTrialBoss", "qnTrialBossWnd");
  // Which boss is open depends on the day, so the first open one is looked for. One has to be, or
  // the loop would not end.
  int boss = 1;
  while (!g_Self->kTrialBossHandler->isTrialBossOpen(boss)) ++boss;
  tap("boss" + numText(boss) + "/btnFight");
  tap("btnFight");
  wait(0.3);
  EXPECT_FALSE(control<Button>("btnRight").isEnabled()) << "beyond the last layer that is open";
  // This layer has not been won yet, so there is nothing to sweep and no request may go out.
  tap("btnSweep");
  EXPECT_FALSE(hasSent("GS_TrialBoss_SaoDang_Req"));
  tap("btnFight");
  setUpAndFight();
  tap("btnNext");
  EXPECT_EQ(read("lbLevel"), text(11591, 2));

  const size_t crests = g_GameData->MowenList.size();
  tap("btnFight");
  wait(0.3);
  // Back from the second layer to the first, the only one he has won.
  tap("btnLeft");
  tap("btnBatchSweep");
  until("qnForceEliteSweepWnd");
  // Five sweeps bring five crests, and they are owned before the lines have finished showing,
  // hence the wait only after this.
  EXPECT_EQ(g_GameData->MowenList.size(), crests + 5);
  wait(3);
  tap("btnOnce");
  EXPECT_EQ(toText(sent("GS_TrialBoss_SaoDang_Req")), R"({"BossId":)" + numText(boss) + R"(,"Level":1,"Count":1})");
  wait(1);

  play("key back");
  fakeState();
  // The list is made long in the client's own data, and the sweep is then met with a message.
  g_GameData.edit().MowenList.resize(200);
  tap("btnSweep");
  EXPECT_EQ(read("lbText"), text(11818));
}

TEST_F(WorldModes, AnEndedBossPeriodIsAskedForSlowlyAndOnlyWhileItIsSeen) {
  // Both times lie far in the past, so each answer says again that the period is over. That must
  // not turn into a request in every frame: twelve seconds bring three, and none once the window
  // is closed.
  for (TrialBossState& boss : driver.player().data.TrialBossInfo.edit().BossList) boss.StartTm = boss.EndTm = 5;
  change("{}");
  showTrialBossWnd();
  wait(12);
  EXPECT_EQ(timesSent("GS_TrialBoss_Data_Req"), 3);
  tap("btnClose");
  wait(12);
  EXPECT_EQ(timesSent("GS_TrialBoss_Data_Req"), 3);
}

TEST_F(WorldModes, TheTowerIsClimbedPastAChest) {
  change(R"({"data": {"PataInfo": {"Level": 3}}})");
  const long long diamonds = owned(EMoneyType::Diamond);
  enterMode("btnPata", "qnPataWnd");
  tap("btnFight");
  wait(1);
  // While he climbs no touch is taken, so nothing can be started halfway.
  EXPECT_FALSE(stage().isTouchEnabled());
  setUpAndFight();
  tap("btnNext");  // onto the fourth floor, and on to the chest of the fifth
  wait(1.5);
  // The floor is already the fifth, but the chest's 20 diamonds are not counted until its award
  // has been shown.
  EXPECT_EQ(std::pair(floor(), owned(EMoneyType::Diamond)), std::pair(5, diamonds));
  closeAwards();
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds + 20);
  EXPECT_EQ(read("lbCount"), text(10279) + "9/10");

  // All ten attempts are spent, so the first touch on the sweep sells one and only the second
  // sweeps.
  change(R"({"data": {"PataInfo": {"CombatCount": 10}}})");
  tap("btnSweep");
  buyOneAttempt();
  const long long coins = owned(EMoneyType::Pata);
  tap("btnSweep");
  wait(0.3);
  EXPECT_EQ(owned(EMoneyType::Pata), coins + 25);
}

TEST_F(WorldModes, AWonFloorIsSteppedOntoOnceAndACutClimbStillPays) {
  // The eighth floor is won but he has not stepped on. Opening the window does that for him, with
  // a single request.
  change(R"({"data": {"PataInfo": {"Level": 8, "Pass": 1}}})");
  enterMode("btnPata", "qnPataWnd");
  wait(1);
  EXPECT_EQ(std::pair(floor(), timesSent("GS_Pata_Forward_Req")), std::pair(9, 1));

  const long long diamonds = owned(EMoneyType::Diamond);
  tap("btnFight");
  wait(0.5);
  // News of the tower in mid-climb cuts the climb short. Touch must come back at once and the
  // diamonds must not be lost.
  g_GameEventMgr.sendEvent(Event_Update_Pata);
  EXPECT_TRUE(stage().isTouchEnabled());
  EXPECT_GT(owned(EMoneyType::Diamond), diamonds);
  closeAwards();

  change(R"({"data": {"PataInfo": {"Level": 130}}})");
  showPataWnd();
  tap("btnFight");
  EXPECT_EQ(toast(), text(10156, 75));
}

TEST_F(WorldModes, TheWorldBossIsStruckWithASecondLifeRankedAndPaidByMail) {
  const long long diamonds = owned(EMoneyType::Diamond);
  enterMode("btnWorldBoss", "qnWorldBossWnd");
  EXPECT_EQ(read("lbRank"), text(10230) + text(10232));
  reachTheOfferOfASecondLife();
  // Read before he is revived, to show later that the second life's damage was added to the
  // first's.
  const double firstLife = g_CombatSystem->battle()->left.getBigBossHitHpStat();
  tap("btnReborn");
  wait(0.2);
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds - 20);
  fightUntil("qnWorldBossBalanceWnd");
  const Json report = sent("GS_WorldBoss_FightResult_Req");
  EXPECT_EQ(at(report, "Reborn"), int(ECommonState::YES));
  EXPECT_GT(g_GameData->WorldBossInfo->MaxHurt, firstLife);
  // The same statistics are made twice, from the battle that was just fought and from the record
  // in the answer, and must agree for the first hero of either side.
  const auto record = fromJson<ResultInfo>(g_CombatSystem->combatData.balanceAckData);
  for (const size_t side : {0u, 1u})
    EXPECT_EQ(BattleStats::of(*g_CombatSystem->battle(), 0).sides[side].heroes[0].attributes,
              BattleStats::of(record).sides[side].heroes[0].attributes)
        << "the record tells the same";
  tap("btnReturn");

  // The guild's sweep is not this window's.
  g_GameEventMgr.sendEvent(Event_Boss_SaoDong_Ack, COMBAT_TYPE_LEGIONBOSS);
  EXPECT_TRUE(stage().isTouchEnabled());
  tap("btnSweep");
  until("qnWorldBossSweepWnd");
  tap("btnOk");
  // A copy, because the mail of the next day is compared with the rank he had today.
  const RankData rank = *g_Self->kWorldHandler->selfRankData;
  // A sweep counts his best damage once more, so the fight and the sweep make twice that.
  EXPECT_EQ(rank.Value, 2 * g_GameData->WorldBossInfo->MaxHurt);
  tap("btnRank/button");
  until("qnWorldBossRankWnd");
  tap("btnClose");
  tap("btnRecord/button");
  until("qnBossRecordWnd");
  EXPECT_TRUE(sees("btnRecord/lbHurt"));

  passDays(1);
  const auto& mails = driver.player().state<Mailbox>().mails;
  const auto mail = std::ranges::find(mails, "mailTemp.title.7", &BoxedMail::Title);
  // The mail is read through this iterator below, so the test has to stop here if there is none.
  ASSERT_NE(mail, mails.end());
  EXPECT_EQ(mail->Content.Params.front(), numText(rank.Value));
  EXPECT_FALSE(mail->AwardList.empty());

  // The second boss leaves to the third, who stays for good.
  EXPECT_EQ(read("lbDays"), text(10180, 60));
  passDays(30);
  EXPECT_EQ(read("lbDays"), "");
}

TEST_F(WorldModes, ASecondLifeThatComesAfterItsOfferChangesNothing) {
  enterMode("btnWorldBoss", "qnWorldBossWnd");
  reachTheOfferOfASecondLife();
  // Long enough for the offer to run out and close by itself.
  wait(19.9);
  EXPECT_FALSE(isShown("qnWorldBossRebornWnd"));
  // Sent by hand, as a late answer would be. The fight goes on without a second life and the
  // handler still says so at the end.
  GS_WorldBoss_FightReborn_Req(g_CombatSystem->combatData.fightReadyAckData);
  fightUntil("qnWorldBossBalanceWnd");
  EXPECT_EQ(g_Self->kWorldHandler->reborn, ECommonState::NO);
  tap("btnReturn");

  // The period ends while the window is open.
  driver.player().data.WorldBossInfo.edit().EndTm = calendarTime() + 2;
  change("{}");
  wait(3);
  tap("btnFight");
  EXPECT_EQ(toast(), text(11031));
}
