// The campaign on the practice server, with battles that are really fought.
#include "engine/random.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/modes/force_tables.h"
#include "rules.h"

namespace {
// Plays campaign stages the way a client does: a start, a battle fought here from the BattleInfo
// in the answer, and a report. The steps are separate methods so that a test can leave out the
// report, alter it or send it twice.
class CampaignRules : public NewPlayerRules {
 protected:
  using NewPlayerRules::ask;
  // The using line above is needed because this overload would otherwise hide the one that takes a
  // text.
  int ask(std::string_view request, int stage, int count = 1) {
    return ask(request, toText(json::object{{"LevelId", stage}, {"Count", count}}));
  }
  long long stamina() const { return player.count({EResourceType::Money, EMoneyType::Tili, 0}); }
  const ForceInfo& progress() const { return *player.data.ForceInfo; }

  // Fights without reporting, so nothing is won until report() is called with the result. The mode
  // becomes part of the request name, as in GS_Idle_FightStart_Req. The battle is read from
  // answer_, so no other request may come between the start and that line.
  BattleResult fight(int stage, const std::string& mode = "Force", int combatType = COMBAT_TYPE_FORCE) {
    EXPECT_EQ(ask("GS_" + mode + "_FightStart_Req", stage), 0) << stage;
    Battle battle({.CombatType = combatType,
                   .PlayerLevel = player.data.RoleBaseInfo->Level,
                   .Auto = true,
                   .Info = fromJson<BattleInfo>(answer_["BattleInfo"])},
                  gameRows());
    battle.fight();
    return battle.result();
  }
  int report(int stage, const BattleResult& result) {
    return ask("GS_Force_FightResult_Req", toText(json::object{{"LevelId", stage}, {"BattleResult", toJson(result)}}));
  }
  // Really fights the stage and then sets the stars by hand, so that a test does not depend on how
  // well the battle went. With Fail it serves for a defeat too.
  void winWith(int stage, int stars) {
    BattleResult result = fight(stage);
    result.Result = stars;
    ASSERT_EQ(report(stage, result), 0);
  }
  // Puts up to five heroes on every second of the nine places: 0, 2, 4, 6 and 8. A sixth would
  // fall outside the layout; places without a hero stay 0.
  void placeAll() {
    std::vector<int> layout(9);
    for (size_t i = 0; i < player.data.HeroList.size() && i < 5; ++i) layout[2 * i] = player.data.HeroList[i].key();
    ASSERT_EQ(ask("GS_Formation_SetLayout_Req", toText(json::object{{"Layout", toJson(layout)}})), 0);
  }
  // Makes the given stage the last one passed, which opens the next, and lifts only the first
  // hero. The player's own level stays low, and the test for LevelTooLow depends on that.
  void beStrongAt(int passed) {
    player.data.ForceInfo.edit().LevelId = passed;
    player.data.HeroList.front().HeroBaseInfo.Level = 80;
    enterAnew();
  }
};
}  // namespace

TEST_F(CampaignRules, ANewPlayerWinsTheFirstChaptersWithThoseWhoJoinHim) {
  // A fixed seed makes the random draws the same in every run.
  commonRandom().seed(3);
  for (int stage = 10001; stage < 30001; stage = mxForceLevelTable.getNextId(stage)) {
    // A copy, because the upgrades work on the list itself. Their answers are not checked: a hero
    // who cannot rise just stays as he is.
    for (const HeroInfo& hero : std::vector(player.data.HeroList))
      ask("GS_Hero_LevelUpgrade_Req", toText(json::object{{"TemplateId", hero.key()}, {"Count", 1}}));
    // Repeated before each stage so that those who have joined on the way also fight.
    placeAll();
    ASSERT_EQ(ask("GS_Force_FightPreview_Req", stage), 0) << stage;
    EXPECT_FALSE(player.data.EnemyTeam->HeroList.empty());
    ASSERT_EQ(report(stage, fight(stage)), 0) << stage;
    ASSERT_EQ(progress().LevelId, stage);
  }
  EXPECT_EQ(player.data.HeroList.size(), 3u);
  // 15 stages of 10 points each, and 20 stamina with every level.
  EXPECT_EQ(g_Self->getLevel(), 6);
  // Of the 150 points, 130 went into the five levels from 1 to 6.
  EXPECT_EQ(g_GameData->RoleCommonInfo->RoleExp, 20);
  // That is 120 - 75 + 100 = 145.
  EXPECT_EQ(stamina(), 120 - 15 * 5 + 5 * 20);
}

TEST_F(CampaignRules, WhatAFormationHasGatheredServesTheNextFight) {
  BattleResult result = fight(10001);
  // Set by hand, so that the 40 in the start of the next stage can only come from this report.
  result.Energy = 40;
  ASSERT_EQ(report(10001, result), 0);
  ASSERT_EQ(ask("GS_Force_FightStart_Req", 10002), 0);
  EXPECT_EQ(fromJson<BattleInfo>(answer_["BattleInfo"]).Self.at(0).Formation->Energy, 40);
}

TEST_F(CampaignRules, WhoHasJustFoundTheIdleRoadBeatsItsFirstBoss) {
  for (int stage = 10001; stage < 20001; stage = mxForceLevelTable.getNextId(stage))
    winWith(stage, EBattleResult::Win3);
  // Seeded right before the draw, so the hero drawn does not depend on how much chance the battles
  // above have used.
  commonRandom().seed(3);
  ASSERT_EQ(ask("GS_Bar_Draw_Req", R"({"BarType": 1, "Count": 1})"), 0);
  for (const HeroInfo& hero : std::vector(player.data.HeroList))
    ask("GS_Hero_LevelUpgrade_Req", toText(json::object{{"TemplateId", hero.key()}, {"Count", 10}}));
  placeAll();
  // None of the five is reported, so he faces the same boss each time and must win with more than
  // one star.
  for (int battle = 0; battle < 5; ++battle)
    EXPECT_GT(fight(0, "Idle", COMBAT_TYPE_IDLE).Result, EBattleResult::Win1) << player.data.RoleBaseInfo->FV;
}

TEST_F(CampaignRules, StagesOpenInOrderAndAskForLevelAndStamina) {
  EXPECT_EQ(ask("GS_Force_FightStart_Req", 10002), ERefusal::Locked);
  // There is no stage 10007, so this is illegal and not merely locked.
  EXPECT_EQ(ask("GS_Force_FightPreview_Req", 10007), ERefusal::IllegalRequest);
  beStrongAt(20009);
  EXPECT_EQ(ask("GS_Force_FightPreview_Req", 30001), ERefusal::LevelTooLow);
  // Leaves 4 of the 120 stamina he begins with, one less than the 5 that a stage costs.
  player.pay({{EResourceType::Money, EMoneyType::Tili, 116}});
  enterAnew();
  EXPECT_EQ(ask("GS_Force_FightStart_Req", 20009), ERefusal::NoTili);
}

TEST_F(CampaignRules, OnlyAReportThatFitsItsBattleIsBelievedAndPaidOnce) {
  beStrongAt(10001);
  EXPECT_EQ(report(10002, {}), ERefusal::BadBattle);
  // Two starts of the same stage, in this order. The second takes the place of the first, so the
  // earlier result no longer fits although it was honestly fought.
  const BattleResult abandoned = fight(10002), real = fight(10002);
  EXPECT_EQ(report(10002, abandoned), ERefusal::BadBattle);
  EXPECT_EQ(report(10001, real), ERefusal::BadBattle);
  // The plus turns each lambda into a plain function pointer; without it they would have different
  // types and could not share a list. Each changes a single thing in a copy of the real result.
  for (const auto forge :
       {+[](BattleResult& r) { ++r.RandomSeed; }, +[](BattleResult& r) { r.Result = 4; },
        +[](BattleResult& r) { r.Self[0].as_array()[6] = 1; }, +[](BattleResult& r) { r.Enemy[0].as_array()[6] = 0; },
        +[](BattleResult& r) { r.Enemy.clear(); }}) {
    BattleResult forged = real;
    forge(forged);
    EXPECT_EQ(report(10002, forged), ERefusal::BadBattle) << toText(toJson(forged));
  }
  // Accepted after all the refusals above, so a refused report must not use up the battle.
  ASSERT_EQ(report(10002, real), 0);
  const Json after = player.saved(), awards = answer_["AwardList"];
  // Refers into answer_ and is therefore read before the next request replaces it.
  const Json& hero = at(at(answer_["ResultInfo"], "Self").at(0), "HeroList").at(0);
  EXPECT_GT(numberOf(at(at(hero, "HurtData"), "Damage")), 0);

  // The same report again is answered as before, with the same awards, but the saved player must
  // not change: a client that missed the answer may ask twice without being paid twice.
  ASSERT_EQ(report(10002, real), 0);
  EXPECT_EQ(player.saved(), after);
  EXPECT_EQ(answer_["AwardList"], awards);

  // A hero joins once, and a defeat costs nothing.
  winWith(10002, EBattleResult::Win3);
  EXPECT_EQ(player.count({EResourceType::HeroFrag, 2103, 0}), 0);
  const long long before = stamina();
  winWith(10003, EBattleResult::Fail);
  EXPECT_EQ(progress().LevelId, 10002);
  EXPECT_EQ(stamina(), before);
}

TEST_F(CampaignRules, TheBestStarsOpenSweepsAndChests) {
  const auto openChest = [&] { return ask("GS_Force_StarAward_Req", R"({"ForceId": 1})"); };
  beStrongAt(10005);
  winWith(10005, 3);
  winWith(10003, 3);
  winWith(10003, 1);
  winWith(10006, 2);
  // Three stars from 10003 and two from 10006. The later single star does not lower the best of
  // 10003, and stage 10005 adds nothing although it was won with three.
  EXPECT_EQ(progress().ForceList.at(0).StarCount, 5);
  EXPECT_EQ(openChest(), ERefusal::NotReached);
  // Stage 10005 cannot be swept at all, and 10006 lacks its third star.
  for (const int stage : {10005, 10006}) EXPECT_EQ(ask("GS_Force_SaoDang_Req", stage), ERefusal::NotReached);
  EXPECT_EQ(ask("GS_Force_SaoDang_Req", 10003, -1), ERefusal::IllegalRequest);
  // At 5 stamina each, 99 sweeps would take 495.
  EXPECT_EQ(ask("GS_Force_SaoDang_Req", 10003, 99), ERefusal::NoTili);
  const Award drop = mxForceLevelTable.getRecord(10003)->awardList.front();
  const long long owned = player.count(drop);
  ASSERT_EQ(ask("GS_Force_SaoDang_Req", 10003, 10), 0);
  EXPECT_EQ(answer_["SaoDangList"].as_array().size(), 10u);
  EXPECT_EQ(player.count(drop), owned + 10);

  // The third star here brings the chapter to 6, which is enough for the chest.
  winWith(10006, 3);
  EXPECT_EQ(openChest(), 0);
  winWith(10006, 3);
  EXPECT_EQ(openChest(), ERefusal::AlreadyTaken);
  // Winning 10006 perfectly a second time has not counted again.
  EXPECT_EQ(progress().ForceTarget.PerfectCount, 1);
}

TEST_F(CampaignRules, TargetsAreTakenOneAfterTheOther) {
  player.data.ForceInfo.edit().ForceTarget.PerfectCount = 9;
  enterAnew();
  // The cast gives the list a single type, int. Nine is enough for two targets, and the third is
  // out of reach.
  for (const int refusal : {0, 0, int(ERefusal::NotReached)}) EXPECT_EQ(ask("GS_Force_TargetAward_Req", "{}"), refusal);
  EXPECT_EQ(progress().ForceTarget.TargetAward, 8);
  EXPECT_EQ(player.count({EResourceType::HeroFrag, 1019, 0}), 60);
}

TEST_F(CampaignRules, OnlyABeginnerMaySkipTheFirstChapter) {
  EXPECT_EQ(ask("GS_Game_SkipGuide_Req", "{}"), 0);
  EXPECT_EQ(progress().LevelId, 10006);
  EXPECT_EQ(player.data.HeroList.size(), 2u);
  // The skip itself has moved him past the first chapter, so he is no longer a beginner.
  EXPECT_EQ(ask("GS_Game_SkipGuide_Req", "{}"), ERefusal::NotAllowed);
}
