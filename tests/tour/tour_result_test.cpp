// What follows a battle, and the training ground.
#include "battle_end.h"
#include "gamecore/hero/hero_filter.h"
#include "gamecore/local_battle.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/hero/screens.h"
#include "tour.h"

TEST_F(Tour, AfterABattle) {
  // Sets the idle level before any battle ends.
  change(R"({"data": {"IdleInfo": {"LevelId": 3002}}})");
  std::vector<Award> spoils{{EResourceType::Money, EMoneyType::RoleExp, 60},
                            {EResourceType::Money, EMoneyType::Gold, 1250000},
                            {EResourceType::HeroFrag, 3014, 20}};
  // The three awards above stay in front and ten copies of the item follow, thirteen in all, which
  // makes a long list of spoils.
  spoils.resize(13, {EResourceType::Item, 4020501, 3});
  // The statistics are reached as a player would: an arena battle is won, its result window opens
  // them, and the tab is tapped last.
  const auto statistics = [this](const char* tab) {
    endBattle(COMBAT_TYPE_ARENA, EBattleResult::Win1);
    tap("btnDamageStat");
    tap(tab);
  };
  visit({
      {"qnBalanceWinWnd",
       [&] {
         // The lambdas may capture by reference, since visit runs them while `spoils` and
         // `statistics` are still alive.
         endBattle(COMBAT_TYPE_FORCE, EBattleResult::Win2, spoils, {2014, 2002, 2009, 1002, 4010}, 10003);
       }},
      {"qnBalanceWinWnd tower", [&] { endBattle(COMBAT_TYPE_PATA, EBattleResult::Win3, spoils); }},
      {"qnBalanceWinWnd idle",
       [] {
         // No spoils and only two heroes, against a full five in the first stop.
         endBattle(COMBAT_TYPE_IDLE, EBattleResult::Win3, {}, {2014, 2002});
       }},
      {"qnBalanceLoseWnd", [] { endBattle(COMBAT_TYPE_FORCE, EBattleResult::Fail); }},
      {"qnBalanceLoseWnd training", [] { endBattle(COMBAT_TYPE_LOCALTEST, EBattleResult::Fail); }},
      {"qnBalanceDataWnd", [&] { statistics("tabStatistics"); }},
      {"qnBalanceDataWnd attributes", [&] { statistics("tabAttributes"); }},
      {"qnComBalanceDataWnd",
       [] { showComBalanceDataWnd(fromJson<ResultInfo>(at(bossRecord("Cao Pi", 0), "ResultInfo"))); }},
      {"qnBossRecordWnd", [] { showBossRecordWnd(json::array(4, bossRecord("Cao Pi", 0))); }},
      {"qnBossRecordWnd empty", [] { showBossRecordWnd(json::array()); }},
      {"qnShowLevelUpWnd", [] { checkShowLevelUpWnd(); }, {.seconds = 1}},
  });
}

TEST_F(Tour, BattlesOnTheDevice) {
  // The first team has a 0 in its last place, so one side shows four heroes and the other five.
  // The window is given the address of `teams`, which must therefore live until the visit is over.
  const LocalTeams teams{{3014, 2009, 2014, 1002, 0}, {3014, 4001, 1001, 1102, 4010}};
  visit({
      {"qnCombatTrainWnd", [&] { showCombatTrainWnd(&teams); }},
      {"qnCombatTestWnd", [] { showCombatTestWnd(); }},
      {"qnHeroFilterWnd",
       [] {
         showHeroFilterWnd({{1, 3}, {}, {2}, {}, {}}, kIgnored);
       }},
  });
}
