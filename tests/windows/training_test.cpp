// Battles that the player makes up.
#include "gamebase/text.h"
#include "gamecore/combat_system.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/local_battle.h"
#include "gamelogic/combat/screens.h"
#include "in_game.h"

namespace {
using testing::ElementsAre;
using testing::Pair;

// Fights that run in the client itself. The combat system has a battle only once btnFight has been
// accepted, so the tests tell a start from a refusal by whether there is one.
struct Training : InGame {
  // Who stands on which cell when the fight begins.
  std::vector<std::pair<int, int>> fielded(ForceType side) {
    std::vector<std::pair<int, int>> heroes;
    for (const mxHero* hero : g_CombatSystem->battle()->getHeros(side))
      heroes.emplace_back(hero->slot(), hero->templateId());
    return heroes;
  }
  // A battle may last longer than the driver's patience.
  void fightUntil(const std::string& window) {
    // A battle must already be running. It gets up to 320 seconds, leaving off as soon as it is
    // finished, and only then does the usual wait for the window begin.
    for (int second = 0; second < 320 && !g_CombatSystem->battle()->isFinished(); ++second) wait(1);
    until(window);
  }
  void open(const LocalTeams& teams) { showCombatTrainWnd(&teams); }
  // The absence of a battle is part of the check, so this works only as long as none has been
  // started in the test.
  bool isRefusedWith(int toast) {
    return !g_CombatSystem->battle() && dumpScreen().find(text(toast)) != std::string::npos;
  }
};
}  // namespace

TEST_F(Training, FightsAWholeBattleWithoutAServerAndComesBack) {
  play("training\ntap levelRight/btnSub\ndrag levelLeft/slider 300 0\ntap btnFight");
  // Dragging the slider far to the right stops at the highest level, while the single step down
  // has left the other side at 59.
  EXPECT_EQ(g_CombatSystem->battle()->left.heros[0]->level(), MAX_ROLE_LEVEL);
  EXPECT_EQ(g_CombatSystem->battle()->right.heros[0]->level(), 59);
  const auto first = fielded(ForceType::Left);
  g_CombatSystem->setAutoCombat(true);
  fightUntil("qnBalanceWinWnd");
  EXPECT_FALSE(sees("btnShare"));
  // The slider is already at its lowest when btnSub is tapped, so the level has to stay at 1 and
  // not fall to 0.
  play("wait 70\ntap btnNext\ndrag levelLeft/slider -300 0\ntap levelLeft/btnSub\ntap btnFight");
  // The teams are kept from one fight to the next.
  EXPECT_EQ(fielded(ForceType::Left), first);
  EXPECT_EQ(g_CombatSystem->battle()->left.heros[0]->level(), 1);
  fightUntil("qnBalanceLoseWnd");
  tap("btnReturn");
  EXPECT_EQ(g_Windows.shown().size(), 1u);
  // Holds for the whole test: setting up, both fights and the way back have sent no request.
  EXPECT_THAT(log.lines, testing::Not(testing::Contains(testing::HasSubstr("_Req"))));
}

TEST_F(Training, HeroesArePutCarriedAcrossAndTappedAway) {
  enter(kVeteran);
  // btnAuto fills the left side, so the two heroes tapped after it go to the opponents, 1001 on
  // cell 1 and 1002 on cell 3.
  play("tap btnList/button\ntap btnTrain/button\ntap btnAuto\ntap hero1001\ntap hero1002");
  tap("own/slot3/btnHeroTouch");
  play("drag own/slot1/btnHeroTouch 180 0");     // swaps with the first opponent
  play("drag own/slot5/btnHeroTouch 360 0");     // onto an empty place over there
  play("drag enemy/slot3/btnHeroTouch 0 -250");  // onto nothing
  tap("btnFight");
  EXPECT_TRUE(isRefusedWith(11875));  // Dian Wei has come over to his double
  // The swap brought 1002 to the opponents' cell 1 while another 1002 stood on their cell 3. With
  // the first tapped away nobody stands twice on one side, and the fight begins.
  play("tap enemy/slot1/btnHeroTouch\ntap btnFight");
  EXPECT_THAT(fielded(ForceType::Left), ElementsAre(Pair(1, 1001), Pair(7, 2009), Pair(9, 4010)));
  EXPECT_THAT(fielded(ForceType::Right), ElementsAre(Pair(3, 1002), Pair(5, 2014)));
}

TEST_F(Training, NeedsBothSidesAndRoom) {
  // The window opens with teams already set, and there is no room for another hero.
  play("training\ntap hero1001");
  EXPECT_TRUE(isRefusedWith(10704));
  open({.left = {1001, 1003, 1004, 1005, 1006}});
  wait(0.1);
  hold("hero1002", 0.6);  // for his skills: he stays in the list
  play("key back");
  // The left side is full, so a hero put in would have gone to the empty right side and the fight
  // could begin. The refusal therefore also shows that holding 1002 has fielded nobody.
  tap("btnFight");
  EXPECT_TRUE(isRefusedWith(10198));
  // The same hero may stand on both sides, though not twice on one.
  open({.left = {1001}, .right = {1001}});
  tap("btnFight");
  EXPECT_TRUE(g_CombatSystem->battle());
}

TEST_F(Training, TheFilterHoldsFromItsConfirmationToTheNextVisit) {
  // Left by the back key, the filter drops the tick and the list stays as it was.
  play("training\ntap btnFilter\ntap country2\nkey back");
  EXPECT_TRUE(sees("hero1001"));
  play("tap btnFilter\ntap country2\ntap country4\ntap arms2\ntap btnSure");
  EXPECT_TRUE(sees("hero4001") && !sees("hero1001") && !sees("hero2014"));
  // Opening the window anew clears even a confirmed filter.
  showCombatTrainWnd();
  wait(0.1);
  EXPECT_TRUE(sees("hero1001"));
}

TEST_F(Training, TheTestBattleRefusesNothing) {
  play("training test\ntype edScene 7\ntap btnScene\ntap btnTouch\ntap btnTouch\ntap btnFight");
  EXPECT_EQ(g_CombatSystem->combatSceneId, 7);
  EXPECT_EQ(fielded(ForceType::Left).size(), 2u);
  EXPECT_EQ(g_CombatSystem->battle()->left.legend.getId(), 1);
  until("qnBalanceWinWnd");
}

TEST_F(Training, AHeroBringsHisSkillsAtHisLevel) {
  // 0 and the unknown 99999 are skipped without moving the others up: 1101 is fourth in the list
  // and keeps the fourth place, cell 7. The left side has level 40, which his skills take over.
  const BattleInfo battle = trainingBattle({.left = {0, 99999, 0, 1101}}, 40, 1);
  ASSERT_EQ(battle.Self.at(0).HeroList.size(), 1u);
  const BattleHeroDetail& hero = battle.Self[0].HeroList[0];
  EXPECT_EQ(hero.Index, 7);
  EXPECT_EQ(toText(toJson(hero.SkillList)), R"([{"SkillId":11010,"Level":40,"Index":1},)"
                                            R"({"SkillId":11011,"Level":40,"Index":2},)"
                                            R"({"SkillId":11012,"Level":40,"Index":3}])");
}

TEST(DeveloperCode, NeverMatchesWhenUnsetOrOnTheLiveService) {
  Services services;
  services.g_apiServer_url = "https://test.example/api?";
  services.apiServer_live = "https://live.example";
  EXPECT_FALSE(services.isDeveloperCode(""));
  services.developerCode = "sesame";
  EXPECT_TRUE(services.isDeveloperCode("sesame"));
  // The whole code has to agree; a beginning of it isn't enough.
  EXPECT_FALSE(services.isDeveloperCode("sesam"));
  // The address in use only begins with the live one and goes on with a path, and that already
  // makes the right code fail.
  services.g_apiServer_url = "https://live.example/api?";
  EXPECT_FALSE(services.isDeveloperCode("sesame"));
}
