// Victory, defeat, statistics, and the records of bosses.
#include "battle_end.h"
#include "engine/progress_bar.h"
#include "gamebase/text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/all_handlers.h"
#include "gamecore/player/player_levels.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/combat/result/battle_stats.h"
#include "gamelogic/combat/screens.h"
#include "in_contest.h"

namespace {
constexpr int kWin = EBattleResult::Win3, kFail = EBattleResult::Fail;

// Ends battles by hand and looks at the windows that follow. The counters stand before the tokens,
// so they are zero before a handler can count.
struct Results : InContest {
  // Looks the window up anew and dereferences it, so call this only while the victory is open.
  static Node& victory() { return *g_Windows.findExistWin("qnBalanceWinWnd"); }

  int wins = 0, losses = 0;
  EventToken won = g_GameEventMgr.registerEvent(Event_BalanceOver_Win, [this] { ++wins; });
  EventToken lost = g_GameEventMgr.registerEvent(Event_BalanceOver_Lose, [this] { ++losses; });
};

ResultHero heroWho(double dealt, double took, double healed) { return {{}, {dealt, took, healed, 0}}; }
}  // namespace

TEST_F(Results, EachModeGoesOnInItsOwnWay) {
  // A null request means that the button leads back to the bare main screen. wins and losses count
  // the events sent on the way; of the defeats here only that of COMBAT_TYPE_PATA sends one.
  const struct {
    int type, result;
    const char *button, *request;
    int wins, losses;
  } cases[] = {
      {COMBAT_TYPE_PATA, kWin, "btnReturn", nullptr, 1, 0},
      {COMBAT_TYPE_TRIAL4, kWin, "btnNext", "GS_Trial_FightPreview_Req", 1, 0},
      {COMBAT_TYPE_TRIAL1, kWin, "btnReturn", "GS_Trial_FightPreview_Req", 1, 0},
      {COMBAT_TYPE_ARENA, kWin, "btnNext", nullptr, 1, 0},
      {COMBAT_TYPE_FORCE, kWin, "btnNext", nullptr, 1, 0},  // no window of stages has been opened
      {COMBAT_TYPE_IDLE, kWin, "btnNext", nullptr, 1, 0},
      {COMBAT_TYPE_PATA, kFail, "btnReturn", nullptr, 0, 1},
      {COMBAT_TYPE_FORCEELITE, kFail, "btnRetry", "GS_ForceElite_FightPreview_Req", 0, 0},
      {COMBAT_TYPE_ARENA, kFail, "btnHeroUpgrade", nullptr, 0, 0},
      {COMBAT_TYPE_FORCE, kFail, "btnRetry", "GS_Force_FightPreview_Req", 0, 0},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(numText(one.type) + " " + one.button);
    wins = losses = 0;
    // Cleared for each case, or a request of an earlier one would pass for its own.
    log.lines.clear();
    endBattle(one.type, one.result);
    tap(one.button);
    EXPECT_FALSE(g_CombatSystem->battle() || isShown("mxCombatWnd"));
    EXPECT_TRUE(one.request ? hasSent(one.request) : g_MainScene->isOnlyMainVisible());
    EXPECT_EQ(std::pair(wins, losses), std::pair(one.wins, one.losses));
    wait(0.2);
  }
  // The log holds the last case only, the lost campaign battle. Its stage 240004 lies in chapter
  // 24, as 240004 / 10000 gives.
  EXPECT_EQ(at(sent("GS_Force_FightPreview_Req"), "LevelId"), 240004);
}

TEST_F(Results, ASecondTryLeadsStraightToTheTeam) {
  // Longer than the pause below, so the answer is still under way when the windows are looked at
  // and the back key is pressed.
  line().delay = 0.5;
  for (const char* meanwhile : {"wait 0.1", "key back"}) {
    endBattle(COMBAT_TYPE_FORCE, kFail);
    wait(0.3);
    EXPECT_EQ(top(), "qnBalanceLoseWnd");
    tap("btnRetry");
    EXPECT_EQ(top(), "qnBalanceLoseWnd") << "the map flashes up";
    play(meanwhile);
    until("qnEmbattleWnd");
    wait(0.1);
    EXPECT_FALSE(isShown("qnBalanceLoseWnd"));
    closeAllBut("qnMainWnd");
  }
  endBattle(COMBAT_TYPE_FORCE, kFail);
  wait(0.3);
  EXPECT_EQ(top(), "qnBalanceLoseWnd");
}

TEST_F(Results, TheCampaignGoesStraightOnWithinAChapterOnly) {
  fakeState();
  const auto win = [this](int stage) {
    showForceLevelWnd(stage / 10000);
    // Stands in for the server's word that the stage is passed; the log is cleared next so that it
    // shows this victory alone.
    g_GameData.edit().ForceInfo.edit().LevelId = stage;
    log.lines.clear();
    endBattle(COMBAT_TYPE_FORCE, kWin);
    play("tap btnNext\nwait 2");
  };
  win(mxForceLevelTable.getLastId(1));
  EXPECT_FALSE(isShown("qnForceLevelWnd"));  // the map has a new chapter to announce
  EXPECT_FALSE(hasSent("GS_Force_FightPreview_Req"));
  // 10001 is not the last stage of chapter 1, so the button asks for 10002 at once.
  win(10001);
  EXPECT_EQ(at(sent("GS_Force_FightPreview_Req"), "LevelId"), 10002);
}

TEST_F(Results, ANewChapterIsAnnouncedWhenTheNextBattleHasBeenLeft) {
  follow("idle", "qnIdleForceWnd");
  const std::pair<int, const char*> last[]{{COMBAT_TYPE_IDLE, R"({"data": {"IdleInfo": {"LevelId": 1005}}})"},
                                           {COMBAT_TYPE_FORCE, R"({"passed": 10006})"}};
  for (const auto& [mode, isWon] : last) {
    endBattle(mode, kWin);
    change(isWon);
    // Taken back to 1, so the chapter just reached counts as not yet announced.
    g_Self->kForceHandler->lastChapterId = 1;
    endBattle(COMBAT_TYPE_ARENA, kFail);  // by a way from the victory
    wait(1);
    EXPECT_FALSE(isShown("qnShowNewForceChapterWnd")) << mode;
    press("btnReturn", 0.1);
    EXPECT_TRUE(isShown("qnShowNewForceChapterWnd")) << mode;
    showArenaHistoryBestWnd(9, 3, {});  // of the second battle
    wait(0.1);
    EXPECT_EQ(top(), "qnShowNewForceChapterWnd") << mode;
    closeAllBut("qnMainWnd");
  }
}

TEST_F(Results, AVictoryShowsStarsSpoilsAndTheBestHero) {
  // Runs from 9 seconds ago to 99 ahead, so the double drop holds during the test.
  g_GameData.edit().OperateInfo.edit().DoubleDropList = {
      {{{"d", serverTime() - 9, serverTime() + 99}}, EFuncType::Force}};
  endBattle(COMBAT_TYPE_FORCE, EBattleResult::Win2,
            {{EResourceType::Money, EMoneyType::RoleExp, 60},
             {EResourceType::Money, EMoneyType::Gold, 500},
             {EResourceType::Props, 1000001, 1}},
            {2014, 2002, 1002}, 10003);  // with a general, and beaten long ago
  EXPECT_EQ(read("btnNext"), text(10413));
  EXPECT_TRUE(sees("star2") && !victory().at("star2").gray && victory().at("star3").gray);
  EXPECT_EQ(victory().at<mxUIAnimation>("hero1").getAvatarId(), g_CombatSystem->battle()->left.heros[2]->avatarId());
  // Three heroes and no fourth. Three spoils make only two items, because the experience is shown
  // in lbGained.
  EXPECT_FALSE(sees("hero4") || sees("item3") || sees("lbNone"));
  EXPECT_TRUE(sees("item1/spriteDouble") && !sees("item2/spriteDouble"));
  EXPECT_EQ(read("lbGained"), text(10060) + "60");
  tap("btnDamageStat");
  EXPECT_TRUE(sees("layerDetailLeft/row3/mvp"));
  EXPECT_EQ(read("layerDetailRight/lbName"), "BOSS");
  play("key back\nkey back");

  change(R"({"data": {"PataInfo": {"Level": 10}}})");
  endBattle(COMBAT_TYPE_PATA, kWin, {{EResourceType::Money, EMoneyType::RoleExp, 60}});
  EXPECT_EQ(read("lbPataPro"), text(11194, 12, 15));
  // Experience alone counts as no spoils, and this mode shows no stars.
  EXPECT_TRUE(sees("lbNone") && !sees("star1"));
}

TEST_F(Results, AHeroWhomHeHasComesAsFragments) {
  change(R"({"passed": 10001})");
  const int hero = 2103;  // among the spoils of the second stage
  const long long held = owned(EResourceType::HeroFrag, hero);
  for (const bool hasHim : {true, false}) {
    if (!hasHim) {
      // Taken from the server, and the stage set back to 10001, so that 10002 can be won anew
      // without the hero.
      std::erase_if(onServer().HeroList, [](const HeroInfo& own) { return own.key() == hero; });
      change(R"({"data": {"ForceInfo": {"LevelId": 10001}}})");
    }
    GS_Force_FightPreview_Req(10002);
    setUpAndFight(true, "qnBalanceWinWnd");
    EXPECT_EQ(top() == "qnBarGetHeroCardWnd", !hasHim);
    backTo("qnBalanceWinWnd");
    EXPECT_EQ(sees("joined"), !hasHim);
    // The sum is the same in both rounds: the first adds the fragments, the second the hero
    // himself.
    EXPECT_EQ(owned(EResourceType::HeroFrag, hero), held + fragmentsFor({EResourceType::Hero, hero, 1}).count);
    closeAllBut("qnMainWnd");
  }
}

TEST_F(Results, NewLevelsFillTheBarAndAreCelebratedOverTheVictory) {
  fakeState();
  endBattle(COMBAT_TYPE_FORCE, kWin);
  RoleBaseInfo role = *g_GameData->RoleBaseInfo;
  role.Level += 2;
  g_Self->updateBaseInfo(fromJson<Part<RoleBaseInfo>>(toJson(role)));
  // A quarter of what the new level needs, hence the 25 percent at the end.
  g_GameData.edit().RoleCommonInfo.edit().RoleExp = mxPlayerUpgradeTable.getExpNeed(role.Level) / 4;
  showBalance();
  wait(0.1);
  EXPECT_EQ(read("lbCurLv"), "72");
  // After 1.8 seconds in all the bar is still on its way through the levels; it comes to rest at
  // 25 only later.
  wait(1.7);
  EXPECT_NEAR(victory().at<ProgressBar>("barExp").percentage(), 80, 10);
  play("tap btnTouchTest\nuntil closed qnShowLevelUpWnd\nwait 1");
  EXPECT_NEAR(victory().at<ProgressBar>("barExp").percentage(), 25, 1);
  EXPECT_EQ(g_Windows.top(), &victory());
}

TEST_F(Results, ATouchMeantForTheBattleClosesNothing) {
  const auto goOnTouching = [this] {
    // Eight rounds of 0.1 seconds at four places, so the touching goes on for 0.8 seconds before
    // and after a window opens.
    for (int touch = 0; touch < 8; ++touch) {
      for (const Vec2 card : {Vec2{100, 150}, {360, 150}, {620, 150}, {360, 8}}) touchAt(card);
      wait(0.1);
    }
  };
  endBattle(COMBAT_TYPE_LEGIONBOSS, kFail);
  const std::pair<void (*)(), const char*> results[] = {{showBalance, "qnBalanceLoseWnd"},
                                                        {showWorldBossBalance, "qnWorldBossBalanceWnd"}};
  for (const auto& [open, window] : results) {
    goOnTouching();
    open();
    goOnTouching();
    EXPECT_TRUE(isShown(window));
    // Opened again so that the key comes at once: what holds back the touches must not hold back
    // the key.
    open();
    play("key back");
    EXPECT_FALSE(isShown(window)) << "the back key is pressed for this window only";
  }
  goOnTouching();
  endBattle(COMBAT_TYPE_FORCE, kWin, {{EResourceType::Hero, 2014, 1}});
  wait(0.1);
  goOnTouching();
  EXPECT_EQ(top(), "qnBarGetHeroCardWnd");
}

TEST_F(Results, AVictoryIsSharedWhenTheChatIsFree) {
  endBattle(COMBAT_TYPE_ARENA, kWin);
  // 13 seconds are too few, and 15.1, after the wait, are enough.
  g_Self->kChatHandler->ChatState.WorldCD = serverTime() - 13;
  tap("btnShare");
  EXPECT_FALSE(isShown("qnMessageBoxWnd"));
  play("wait 2.1\ntap btnShare\ntap btnOk");
  EXPECT_EQ(toText(sent("CS_Chat_BattleResult_Req")), R"({"ChatType":1,"UUID":"u7"})");
}

TEST_F(Results, OnlyTheFirstDefeatPointsTheWay) {
  endBattle(COMBAT_TYPE_ARENA, kFail);
  EXPECT_TRUE(sees("hint") && !sees("btnRetry"));
  play("key back");
  // A defeat in another mode, yet the hint is gone: it is not counted for each mode.
  endBattle(COMBAT_TYPE_FORCE, kFail);
  EXPECT_TRUE(!sees("hint") && sees("btnRetry"));
}

TEST_F(Results, ABossRecordOpensItsOwnBattle) {
  json::array records;
  // Names number the records, so a name read from a row tells which record it shows.
  for (int i = 1; i <= 30; ++i) records.push_back(bossRecord("P" + numText(i), serverTime() + 60));
  showBossRecordWnd(records);
  showBossRecordWnd(Json());  // an answer without a list
  play("wait 0.1\ndrag list 0 550\nwait 3\ndrag list 0 550\nwait 3");
  EXPECT_EQ(read("lbTime"), text(10626));
  const std::string name = read("lbName#5");
  // After the drags the fifth row shows another record. Its button must open that one, not the
  // fifth of the list.
  EXPECT_NE(name, "P5");
  tap("btnRecord#5");
  EXPECT_EQ(read("layerDetailLeft/lbName"), name);
  EXPECT_FALSE(sees("layerDetailLeft/mark") || sees("row1/growth"));
  showBossRecordWnd(json::object());
  EXPECT_TRUE(sees("empty"));
}

TEST(BattleStats, OfARecord) {
  ResultInfo record{.UUID = {}, .BattleType = EFuncType::Arena, .Result = kFail, .Self = {}, .Enemy = {}};
  record.Self = {{{}, {heroWho(140, 0, 0), heroWho(0, 100, 0), heroWho(30, 0, 100)}}, {{}, {heroWho(900, 0, 0)}}};
  EXPECT_TRUE(BattleStats::of(record).sides.empty());
  record.Enemy = {{{.RoleName = "Lu Xun"}, {heroWho(0, 0, 0), heroWho(0, 0, 0)}}};
  // 70.5 is rounded to 71, the fourth of the five values.
  record.Self[0].HeroList[0].HeroDetail.AttrList = {{EAttrType::MagicAttack, EAttrAdditionType::Fixed, 70.5, 3}};
  const auto sides = BattleStats::of(record).sides;
  EXPECT_EQ(sides.at(0).heroes.size(), 3u);
  EXPECT_THAT(sides.at(0).heroes.at(0).attributes, testing::ElementsAre(0, 0, 0, 71, 0));
  EXPECT_EQ(sides.at(0).mvpIndex(), 1u);
  // The maximum is taken over both teams of a side: 900 comes from the second, while heroes holds
  // the first team's three.
  EXPECT_EQ(sides.at(0).most.Damage, 900);
  EXPECT_EQ(sides.at(1).mvpIndex(), 0u);
  // Nobody healed, yet the maximum is 1 and not 0.
  EXPECT_EQ(sides.at(1).most.Cure, 1);
  // Result is told from Self's side, so its Fail is the enemy's victory.
  EXPECT_EQ(sides.at(1).mark, BattleStats::Mark::Won);
  EXPECT_EQ(sides.at(1).role.RoleName, "Lu Xun");
}

TEST(BattleStats, TeamsOfTheGameWearTheFaceOfTheirBoss) {
  ResultInfo record{.UUID = {}, .BattleType = EFuncType::Force, .Result = kFail, .Self = {}, .Enemy = {}};
  record.Self = record.Enemy = {{{}, {{{.TemplateId = 2}, {}}, {{.TemplateId = 4102}, {}}}}};
  EXPECT_EQ(BattleStats::of(record).sides.at(1).role.HeadId, 2);
  // Without a boss the first hero gives the face, here 2; a boss goes before him, though he stands
  // second.
  record.Enemy[0].HeroList[1].HeroDetail.State = EBattleHeroState::Boss;
  EXPECT_EQ(BattleStats::of(record).sides.at(1).role.HeadId, 4102);
}

TEST(BattleStats, LargeAttributesAreShortened) {
  // Below 1000 the fraction is cut off; above, one digit is rounded: 1050 becomes 1.1k. The unit
  // is chosen before the rounding, so 999950 gives 1000.0k and not 1.0m.
  const std::pair<double, const char*> cases[] = {{999.9, "999"},     {1000, "1.0k"},      {1050, "1.1k"},
                                                  {999949, "999.9k"}, {999950, "1000.0k"}, {98765432, "98.8m"}};
  for (const auto& [value, shown] : cases) EXPECT_EQ(formatPower(value), shown);
}
