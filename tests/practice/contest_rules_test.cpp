/*
 * Plays the contests against the practice server and checks what it answers, pays and keeps. A
 * fight takes a start request, a report made from it and a result request; the tests send late,
 * repeated and contradicting ones to see when a fight counts. Outcomes are read from the answers,
 * from the player's state and mailbox, and from the arena ladder shared by the players of a
 * server. Passing days moves seasons, weeks and daily attempts on. The last test looks at the red
 * points in the client's model instead.
 */
#include "fight_rules.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/bgz_handler.h"
#include "gamecore/contests/grade_handler.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/trial_handler.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/player/time_handler.h"
#include "practice/contests/bloody_run.h"
#include "practice/contests/ladder.h"
#include "practice/fellows.h"
#include "practice/social/mail.h"

namespace {
// What the contests need on top of the fight rules: fighting a battle out, and reading the ladder,
// ranks and mails.
struct Contests : FightRules {
  // Whether he would really win it.
  bool wouldWin() const {
    // Fights the battle described in the last answer, so it has to be called right after the start
    // request, before another request replaces answer_. A report says what the test wants; this
    // tells what the heroes can really do.
    Battle battle(
        {.CombatType = COMBAT_TYPE_ARENA, .Auto = true, .Info = fromJson<BattleInfo>(answer_.at("BattleInfo"))},
        gameRows());
    battle.fight();
    // Results from Win1 upwards are victories.
    return battle.result().Result >= EBattleResult::Win1;
  }

  const ArenaLadder& ladder() { return world.peek<ArenaLadder>(kServer); }
  std::string challenge(int rank) {
    // Names both the rank and who holds it now. The server compares the two, so a text made
    // earlier goes stale once somebody else stands there.
    return fillText(R"({"PlayerId": %d, "Rank": %d})", ladder().holder(kServer, rank), rank);
  }
  static int rankOf(const Player& who) { return who.data.ArenaInfo->Rank; }
  std::vector<BoxedMail> mails(int temp) const {
    // A copy, so a test can look through it while the mailbox goes on changing. Mails are told
    // apart by the number in their title, as in mailTemp.title.3.
    std::vector<BoxedMail> found = player.state<Mailbox>().mails;
    std::erase_if(found, [temp](const BoxedMail& mail) { return mail.Title != "mailTemp.title." + numText(temp); });
    return found;
  }
};
}  // namespace

TEST_F(Contests, ANewcomerToTheArenaIsOfferedWhomHeCanBeat) {
  commonRandom().seed(7);  // by chance the strongest of the next offer may be the weaker one
  // Asks for a new offer each time and gives the fight power of its strongest opponent.
  const auto strongest = [this] {
    EXPECT_EQ(ask("GS_Arena_CombatList_Req"), 0);
    const auto offered = fromJson<std::vector<ArenaOpponent>>(answer_["PlayerList"]);
    return std::ranges::max(offered, {}, [](const ArenaOpponent& one) { return one.RoleBaseInfo.FV; }).RoleBaseInfo.FV;
  };
  ASSERT_EQ(ask("GS_Arena_Data_Req"), 0);
  const double atFirst = strongest();
  EXPECT_LT(atFirst, 0.8 * player.data.RoleBaseInfo->FV);
  // Five ranks above his own: lower numbers are better.
  ASSERT_EQ(ask("GS_Arena_FightStart_Req", challenge(rankOf(player) - 5)), 0);
  // The victory reported next has to be one he could win, or the newcomer would meet an opponent
  // too strong for him.
  EXPECT_TRUE(wouldWin());
  ASSERT_EQ(ask("GS_Arena_FightResult_Req", report(true)), 0);
  EXPECT_GT(strongest(), atFirst);
}

TEST_F(Contests, TwoWhoBeatTheSameRankBothEndUpOnTheLadder) {
  Player& rival = addPlayer("Mengde");
  train(rival);
  ASSERT_EQ(ask("GS_Arena_Data_Req"), 0);
  ASSERT_EQ(askAs(rival, "GS_Arena_Data_Req"), 0);
  // The player joined first and stands above the rival. Both will aim at the same rank, five above
  // the player.
  const int own = rankOf(player), theirs = rankOf(rival), goal = own - 5;
  ASSERT_LT(own, theirs);
  const std::string target = challenge(goal);
  const long long holder = ladder().holder(kServer, goal);

  // Both fights begin while the same fellow holds the rank, before either is reported. Each report
  // is made right after its own start.
  ASSERT_EQ(ask("GS_Arena_FightStart_Req", target), 0);
  const std::string first = report(true);
  ASSERT_EQ(askAs(rival, "GS_Arena_FightStart_Req", target), 0);
  const std::string second = report(true);
  // Every report is sent twice, as after a lost answer. The second time is accepted but changes
  // nothing.
  for (int time = 0; time < 2; ++time) {
    EXPECT_EQ(ask("GS_Arena_FightResult_Req", first), 0);
    EXPECT_EQ(askAs(rival, "GS_Arena_FightResult_Req", second), 0);
  }
  // The player takes goal and sends the holder down to own. The rival then beats that holder where
  // he stands now, so the rival gets own and the holder falls to theirs.
  EXPECT_EQ((std::vector{rankOf(player), rankOf(rival), ladder().rankOf(holder)}), (std::vector{goal, own, theirs}));
  // One fight, one attempt, although its result came twice.
  EXPECT_EQ(player.data.ArenaInfo->CombatCount, 1);
  // The text still names the old holder, who has left that rank. Rank 1 below names the right
  // holder but is refused as well.
  EXPECT_EQ(askAs(rival, "GS_Arena_FightStart_Req", target), ERefusal::RankChanged);
  EXPECT_EQ(ask("GS_Arena_FightStart_Req", challenge(1)), ERefusal::RankChanged);

  // The rival is offered the player, and displaces him.
  ASSERT_EQ(askAs(rival, "GS_Arena_CombatList_Req"), 0);
  EXPECT_EQ(std::ranges::count(fromJson<std::vector<ArenaOpponent>>(answer_["PlayerList"]), goal, &ArenaOpponent::Rank),
            1);
  ASSERT_EQ(askAs(rival, "GS_Arena_FightStart_Req", challenge(goal)), 0);
  ASSERT_EQ(askAs(rival, "GS_Arena_FightResult_Req", report(true)), 0);
  EXPECT_TRUE(isSynced(player, "GS_Arena_Data_Req"));
  for (const Player* moved : {&player, &rival}) EXPECT_TRUE(isSynced(*moved, "GS_Arena_CombatList_Req"));
  ASSERT_EQ(ask("GS_Arena_Data_Req"), 0);
  EXPECT_TRUE(isSynced(player, "GS_Arena_RecordList_Req"));
  ASSERT_EQ(ask("GS_Arena_RecordList_Req"), 0);
  const ArenaRecord lost = fromJson<std::vector<ArenaRecord>>(answer_["RecordList"]).at(0);
  // Seen from the player's side: he defended, lost, and fell from goal back to own, a change of
  // -5.
  EXPECT_EQ(std::tuple(lost.RoleBaseInfo.RoleName, lost.FightType, lost.Result, lost.ChangeRank, rankOf(player)),
            std::tuple("Mengde", EFightType::Defend, 0, -5, own));
  ASSERT_EQ(ask("GS_Arena_BattleResult_Req", toText(json::object{{"UUID", lost.UUID}})), 0);
  const auto seen = fromJson<ResultInfo>(answer_["ResultInfo"]);
  // The replay of that fight is turned round as well: the defender who asks stands on the side of
  // Self, with the defeat as his result.
  EXPECT_EQ(std::pair(seen.Self.at(0).RoleBaseInfo.RoleName, seen.Result), std::pair(player.name(), 0));
}

// Who leaves such a fight has used an attempt, and who returns late has not lost his.
TEST_F(Contests, AFightCountsOnceWhenItBeginsOrWhenItIsWon) {
  ASSERT_EQ(ask("GS_Arena_Data_Req"), 0);
  // Sweeping needs something passed before, so each mode is given some progress straight in the
  // state.
  player.data.PataInfo.edit().Level = 3;
  player.data.RoleBaseInfo.edit().VipLevel = 15;
  player.data.WorldBossInfo.edit().MaxHurt = player.data.LegionInfo.edit().BossInfo.MaxHurt = 1;
  for (TrialState& trial : player.data.TrialInfo.edit().TrialList) trial.Level = 3;
  enterAnew();
  ASSERT_EQ(ask("GS_Legion_JoinQuick_Req"), 0);
  // The last value is what a late victory gets. The arena and both bosses take the attempt at the
  // start, so the result is still good; the tower and the trials take it at the victory and have
  // none left by then.
  const std::tuple<std::string, std::string, int> cases[]{{"GS_Arena", challenge(rankOf(player) - 5), 0},
                                                          {"GS_LegionBoss", "{}", 0},
                                                          {"GS_WorldBoss", fillText(R"({"Bid": %d})", today()), 0},
                                                          {"GS_Pata", "{}", ERefusal::NoAttempts},
                                                          {"GS_Trial", R"({"TrialType": 1})", ERefusal::NoAttempts}};
  for (const auto& [mode, terms, answer] : cases) {
    ASSERT_EQ(ask(mode + "_FightStart_Req", terms), 0) << mode;
    const std::string victory = report(true);
    // Uses up every attempt while the fight is still open; the loop ends at the first refusal.
    while (ask(mode + "_SaoDang_Req", terms) == 0) {}
    EXPECT_EQ(ask(mode + "_FightResult_Req", victory), answer) << mode;
    EXPECT_EQ(ask(mode + "_FightStart_Req", terms), ERefusal::NoAttempts) << mode;
  }
}

TEST_F(Contests, EveryDayPaysTheRankAndBringsNewAttempts) {
  // A negative count is illegal, while three is more than a day sells. Neither uses up anything,
  // as the two bought next show.
  EXPECT_EQ(ask("GS_Arena_BuyCombat_Req", R"({"Count": -1})"), ERefusal::IllegalRequest);
  EXPECT_EQ(ask("GS_Arena_BuyCombat_Req", R"({"Count": 3})"), ERefusal::SoldOut);
  EXPECT_EQ(ask("GS_Arena_BuyCombat_Req", R"({"Count": 2})"), 0);
  // Five attempts a day and two bought make seven.
  for (int sweep = 0; sweep < 7; ++sweep) EXPECT_EQ(ask("GS_Arena_SaoDang_Req"), 0);
  EXPECT_EQ(ask("GS_Arena_SaoDang_Req"), ERefusal::NoAttempts);
  passDays(3);
  ASSERT_EQ(mails(3).size(), 3u);
  EXPECT_EQ(mails(3)[0].AwardList, (std::vector<Award>{{EResourceType::Money, EMoneyType::Arena, 300}}));
  // The new day brings back the five; the bought ones don't carry over.
  EXPECT_EQ(std::pair(player.data.ArenaInfo->CombatCount, player.data.ArenaInfo->DailyCount), std::pair(0, 5));
  passDays(25);
  EXPECT_EQ(ask("GS_Mail_GetList_Req"), 0);
  // 3 + 25 days, one mail for each.
  EXPECT_EQ(mails(3).size(), 28u) << "he has a month to fetch them";
}

// He is as strong as the thirtieth fellow of his server.
TEST_F(Contests, TheRaceMatchesByGradeOverAllServersAndEqualsWinHalf) {
  std::set<int> servers;
  // Fights every opponent of eight lists at the given grade and gives the share that would be won.
  // No result is reported, so neither his grade nor his score moves in between.
  const auto shareWon = [&](int grade) {
    player.data.GradeRaceInfo.edit().AchieveInfo.GradeId = grade;
    int won = 0, fought = 0;
    for (int list = 0; list < 8; ++list) {
      EXPECT_EQ(ask("GS_GradeRace_SelectCombatList_Req"), 0);
      for (const GradeOpponent& opponent : fromJson<std::vector<GradeOpponent>>(answer_["CombatList"])) {
        servers.insert(opponent.RoleBaseInfo.ServerId);
        EXPECT_EQ(
            ask("GS_GradeRace_SelectFightStart_Req", fillText(R"({"PlayerId": %d})", opponent.RoleBaseInfo.RoleId)), 0);
        won += wouldWin();
        ++fought;
      }
    }
    // If no opponent were offered this would be 0 / 0, which isn't a number, and the comparisons
    // below would fail.
    return double(won) / fought;
  };
  // He is at home around grade 21: below it he wins more than half, there about half, and well
  // above it less.
  EXPECT_GT(shareWon(10), 0.5);
  EXPECT_NEAR(shareWon(21), 0.5, 0.25);
  EXPECT_LT(shareWon(31), 0.4);
  EXPECT_GT(servers.size(), 5u);

  // Far above his grade he still meets some who resist him.
  GradeRaceInfo& race = player.data.GradeRaceInfo.edit();
  // At the lowest grade the opponents still have more than 0.4 of his own strength.
  race.AchieveInfo.GradeId = 1;
  EXPECT_EQ(ask("GS_GradeRace_SelectCombatList_Req"), 0);
  for (const GradeOpponent& opponent : fromJson<std::vector<GradeOpponent>>(answer_["CombatList"]))
    EXPECT_GT(opponent.RoleBaseInfo.FV, 0.4 * player.data.RoleBaseInfo->FV);

  // A promotion leads past those who are no match for him, but not to his equals.
  const auto winSeriesAt = [&](int grade) {
    // Puts him at a grade with the promotion already won, so just the confirmation is left.
    race.AchieveInfo.GradeId = grade;
    race.FightInfo->RaceState = EGradeRaceState::UpgradSucess;
  };
  // From 1 and from 11 he lands on 19, short of his equals around 21. From 20 there is nobody to
  // pass over, and it is one step.
  for (const auto& [grade, next] : {std::pair(1, 19), {11, 19}, {20, 21}}) {
    winSeriesAt(grade);
    EXPECT_EQ(ask("GS_GradeRace_UpgradeConfirm_Req"), 0);
    EXPECT_EQ(race.AchieveInfo.GradeId, next);
  }
  // One that he hasn't seen counts for as much when its season ends.
  winSeriesAt(11);
  race.AchieveInfo.FightCount = 9;
  passDays(31);
  // One step from grade 11 would be 12, so anything above 16 shows that the leap was counted
  // without a confirmation.
  EXPECT_GT(race.SelfInfo.SeasonAward.GradeId, 16) << "his equals have grown since";
}

TEST_F(Contests, TheDoorsAdmitOnlyWhatIsOpen) {
  EXPECT_EQ(ask("GS_Bgz_PassAward_Req"), ERefusal::NotReached);
  ASSERT_EQ(ask("GS_Bgz_OpenClue_Req"), 0);
  const int right = player.data.BgzInfo->clueOf(0);
  // Doors run from 1 to 3. 0 and 4 lie outside, and right % 3 + 1 is always a wrong one inside: 1
  // gives 2, 2 gives 3, 3 gives 1.
  for (const int door : {0, 4, right % 3 + 1})
    EXPECT_EQ(ask("GS_Bgz_FightStart_Req", fillText(R"({"Road": %d})", door)), ERefusal::IllegalRequest);

  const std::string road = fillText(R"({"Road": %d})", right);
  ASSERT_EQ(ask("GS_Bgz_FightStart_Req", road), 0);
  ASSERT_EQ(ask("GS_Bgz_FightResult_Req", report(false)), 0);
  ASSERT_EQ(ask("GS_Bgz_FightStart_Req", road), 0);  // and leaves it: a defeat as well
  // The defeat that was reported and the fight that was left count alike.
  EXPECT_EQ(player.data.BgzInfo->CombatCount, 2);
  // Midnight does not take the step that he is fighting for.
  ASSERT_EQ(ask("GS_Bgz_FightStart_Req", road), 0);
  const std::string victory = report(true);
  // The new day sets the count of fights back to 0, but the open fight keeps its step and can
  // still be won.
  passDays(1);
  for (int time = 0; time < 2; ++time) EXPECT_EQ(ask("GS_Bgz_FightResult_Req", victory), 0);
  // The report was sent twice, yet he went one step and was paid once.
  EXPECT_EQ(std::pair(player.data.BgzInfo->MapStep, player.data.BgzInfo->CombatCount), std::pair(1, 0));
  EXPECT_EQ(player.count({EResourceType::Money, EMoneyType::Bgz}), 100);
}

TEST_F(Contests, TheShopOfARunBelievesNothing) {
  // Refused because no level has begun.
  EXPECT_EQ(ask("GS_Bloody_ShopRefresh_Req"), ERefusal::IllegalRequest);
  ASSERT_EQ(ask("GS_Bloody_LevelStart_Req"), 0);
  EXPECT_EQ(ask("GS_Bloody_FightStart_Req"), ERefusal::NoTeam);
  // Place 2 isn't open at the start, while place 3 is, as the next request shows.
  EXPECT_EQ(ask("GS_Bloody_ShopHeroBuy_Req", R"({"Index": 1, "LayoutIndex": 2})"), ERefusal::IllegalRequest);
  ASSERT_EQ(ask("GS_Bloody_ShopHeroBuy_Req", R"({"Index": 1, "LayoutIndex": 3})"), 0);
  // The hero in the shop is drawn by the server, so the cases below take his id from the team.
  const int hero = player.state<BloodyRun>().team.at(3)->TemplateId;
  // He owns a single hero, so a layout may not name him twice, put him on the closed second place
  // or name hero 7. Card 1 is sold, 2 is still locked, and 11 lies past the end of the shop.
  const std::tuple<const char*, std::string, int> cases[] = {
      {"ShopHeroBuy", R"({"Index": 1, "LayoutIndex": 5})", ERefusal::SoldOut},
      {"ShopHeroBuy", R"({"Index": 2, "LayoutIndex": 5})", ERefusal::Locked},
      {"ShopHeroBuy", R"({"Index": 11, "LayoutIndex": 5})", ERefusal::IllegalRequest},
      {"ShopSlotActive", R"({"Index": 1})", ERefusal::AlreadyTaken},
      {"HeroSale", R"({"HeroTid": 7})", ERefusal::NoSuchHero},
      {"SetLayout", fillText(R"({"Layout": [%d,0,%d,0,0,0,0,0,0]})", hero, hero), ERefusal::IllegalRequest},
      {"SetLayout", fillText(R"({"Layout": [0,%d,0,0,0,0,0,0,0]})", hero), ERefusal::IllegalRequest},
      {"SetLayout", R"({"Layout": [7,0,0,0,0,0,0,0,0]})", ERefusal::IllegalRequest},
      {"PassLevelAward", R"({"LevelId": 1})", ERefusal::NotReached},
      {"AttackBuy", R"({"Count": 1})", ERefusal::SoldOut}};
  for (const auto& [request, record, why] : cases)
    EXPECT_EQ(ask("GS_Bloody_" + std::string(request) + "_Req", record), why) << request << record;
  // Food and attempts are what one purchase leaves; none of the refused requests took or gave
  // anything.
  EXPECT_EQ(std::pair(player.data.BloodyBaseInfo->Food, player.data.BloodyBaseInfo->AttackNum), std::pair(250, 30));
}

TEST_F(Contests, TheEndlessLevelIsRankedUntilItsWeekEnds) {
  // Goes to the first day of the next week: from weekday 3 it takes five days. The fights and
  // hours that follow then fall into one week.
  passDays(8 - weekdayOf(today()));
  // A reference to the holder and not a copy, so it shows every later change.
  const auto& base = player.data.BloodyBaseInfo;
  // With four levels passed, the next one to begin is the endless fifth.
  player.data.BloodyBaseInfo.edit().PassLevelId = 4;
  ASSERT_EQ(ask("GS_Bloody_LevelStart_Req"), 0);
  ASSERT_EQ(ask("GS_Bloody_ShopHeroBuy_Req", R"({"Index": 1, "LayoutIndex": 5})"), 0);
  // 29 of the 30 attempts, which leaves one.
  for (int win = 0; win < 29; ++win) {
    ASSERT_EQ(ask("GS_Bloody_FightStart_Req"), 0);
    ASSERT_EQ(ask("GS_Bloody_FightResult_Req", report(true)), 0);
  }
  ASSERT_EQ(ask("GS_Bloody_Data_Req"), 0);
  EXPECT_EQ(fromJson<RankData>(answer_["SelfRank"]).Rank, 1);
  EXPECT_EQ(std::pair(base->PassLevelId, base->AttackNum), std::pair(5, 1));
  // Two and a half hours bring two attempts, 1 + 2 = 3; the half hour brings none yet.
  passDays(2.5 / 24);
  EXPECT_EQ(base->AttackNum, 3);

  ASSERT_EQ(ask("GS_Bloody_FightStart_Req"), 0);
  const std::string late = report(true);
  // The fight began in the old week and is reported in the new one. The answer is still 0, so the
  // client isn't stuck, but the win doesn't count for the new week.
  passDays(7);
  EXPECT_EQ(ask("GS_Bloody_FightResult_Req", late), 0);
  EXPECT_EQ(std::tuple(base->WinCount, base->PassLevelId, base->Food), std::tuple(0, 0, 0));
  // The week's award comes by mail.
  ASSERT_EQ(mails(26).size(), 1u);
  EXPECT_EQ(mails(26)[0].AwardList.back().count, 500);
}

TEST_F(Contests, ACardSavesPointsAndASeasonLosesNothingThatWasEarned) {
  const auto& race = player.data.GradeRaceInfo;
  // Fights one random match to its end and gives the changes as text, each as the value before and
  // after.
  const auto fight = [&](bool won) {
    EXPECT_EQ(ask("GS_GradeRace_RandomFightStart_Req"), 0);
    EXPECT_EQ(ask("GS_GradeRace_RandomFightResult_Req", report(won)), 0);
    return toText(answer_["FightInfo"]);
  };
  // The score card is a currency, and he gets one of it.
  give(EResourceType::Money, EMoneyType::GradeRaceScore, 1);
  // At a score of 0 there is nothing to lose, so the card isn't used up.
  EXPECT_EQ(fight(false), R"({"ScoreChange":[0,0],"VictoryChange":[0,0],"ScoreProtect":0})");
  fight(true);
  // This defeat uses the card: both the 10 points and the run of victories stay. The next one has
  // no card left, and takes 2 points and the run.
  EXPECT_EQ(fight(false), R"({"ScoreChange":[10,10],"VictoryChange":[1,1],"ScoreProtect":1})");
  EXPECT_EQ(fight(false), R"({"ScoreChange":[10,8],"VictoryChange":[1,0],"ScoreProtect":0})");
  // He leaves the last of these: asked for again it is the same fight, but who comes back without a report has lost.
  const auto count = [&] { return std::pair(race->AchieveInfo.FightCount, race->AchieveInfo.WinCount); };
  player.data.GradeRaceInfo.edit().SelfInfo.SelectMax = 9;
  for (int times = 0; times < 2; ++times) EXPECT_EQ(ask("GS_GradeRace_RandomFightStart_Req"), 0);
  // Four fights are reported so far, one of them won. The fight begun twice isn't counted while it
  // is open.
  EXPECT_EQ(count(), std::pair(4, 1));
  const std::string tooLate = report(true);
  // Asking for the data without a report closes the open fight as a defeat. The victory sent
  // afterwards is accepted, but the win count stays at 1.
  EXPECT_EQ(ask("GS_GradeRace_Data_Req"), 0);
  EXPECT_EQ(ask("GS_GradeRace_RandomFightResult_Req", tooLate), 0);
  EXPECT_EQ(count(), std::pair(5, 1));
  EXPECT_EQ(ask("GS_GradeRace_UpgradeFightStart_Req"), ERefusal::IllegalRequest);
  // Fellows are numbered from 0, so kFellows is one past the last.
  EXPECT_EQ(ask("GS_GradeRace_SelectFightStart_Req", fillText(R"({"PlayerId": %d})", fellowId(kServer, kFellows))),
            ERefusal::NoSuchPlayer);

  player.data.GradeRaceInfo.edit().AchieveInfo.GradeId = 4;
  ASSERT_EQ(ask("GS_GradeRace_RandomFightStart_Req"), 0);
  const std::string late = report(true);
  // The season ends during the fight. Grade and score start again, and the late victory adds
  // nothing to the new season.
  passDays(31);
  EXPECT_EQ(ask("GS_GradeRace_RandomFightResult_Req", late), 0);
  EXPECT_EQ(std::tuple(race->season().Season, race->AchieveInfo.GradeId, race->AchieveInfo.Score), std::tuple(2, 1, 0));
  // Another season passes before he asks, and the award earned in the first is still there. It is
  // paid once.
  passDays(31);
  EXPECT_EQ(ask("GS_GradeRace_SeasonInit_Req"), 0);
  EXPECT_EQ(player.count({EResourceType::Money, EMoneyType::BarGeneral}), 5);  // the target of the fourth grade
  EXPECT_EQ(ask("GS_GradeRace_SeasonInit_Req"), ERefusal::AlreadyTaken);
}

TEST_F(Contests, RedPointsFollowWhatWaits) {
  const mxSelfRole& self = *g_Self;
  const double now = self.kTimeHandler->getServerTime();
  GameData& data = g_GameData.edit();
  GradeRaceInfo& race = data.GradeRaceInfo.edit();
  // The race ends in this very second and still counts as open. The fights are used up, so an
  // award is the one thing left that could light the point.
  race.OpenInfo = {now - 10, now};
  race.SelfInfo.SelectNum = race.SelfInfo.SelectMax;
  EXPECT_EQ(self.kGradeHandler->getGradeRaceTimeDesc(), text(10159));
  EXPECT_FALSE(self.kGradeHandler->hasGradeNotify());
  // Grade 2 reaches a target whose award isn't taken.
  race.AchieveInfo.GradeId = 2;
  EXPECT_TRUE(self.kGradeHandler->hasGradeNotify());
  // Once the race is over, the waiting award lights nothing.
  race.OpenInfo->EndTm = now - 1;
  EXPECT_FALSE(self.kGradeHandler->hasGradeNotify());

  // With the attempts of the day used up, neither mode calls. A new record in the arena and an
  // unopened box on the map then each do so alone.
  data.ArenaInfo.edit().CombatCount = data.ArenaInfo->DailyCount;
  data.BgzInfo.edit().CombatCount = data.BgzInfo->DailyCount;
  EXPECT_FALSE(self.kArenaHandler->hasRedPoint() || self.kBgzHandler->hasRedPoint());
  self.kArenaHandler->recordNotify = true;
  data.BgzInfo.edit().MapBox = ECommonState::YES;
  EXPECT_TRUE(self.kArenaHandler->hasRedPoint() && self.kBgzHandler->hasRedPoint());

  // One attempt is left and the settlement lies a second ahead.
  data.BloodyBaseInfo.set(
      {.StartTm = now - 10, .EndTm = now + 10, .SettleTm = now + 1, .PassAward = {}, .AttackNum = 1, .WinBest = 11});
  EXPECT_TRUE(self.kBloodyHandler->hasRedPoint());
  // Looking at it puts out the reminder of attempts. The point comes back with a WinBest of 10, so
  // that doesn't depend on the reminder.
  self.kBloodyHandler->haveRedPoint = false;
  EXPECT_FALSE(self.kBloodyHandler->hasRedPoint());
  data.BloodyBaseInfo.edit().WinBest = 10;
  EXPECT_TRUE(self.kBloodyHandler->hasRedPoint());
  // From the second of the settlement on nothing calls, whatever waits, though the level's EndTm
  // is still ahead.
  data.BloodyBaseInfo.edit().SettleTm = now;
  EXPECT_FALSE(self.kBloodyHandler->hasRedPoint());
}
