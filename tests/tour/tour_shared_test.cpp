// The popups that every feature uses.
#include "gamebase/bubble.h"
#include "gamebase/text.h"
#include "gamecore/goods/batch_goods.h"
#include "gamecore/player/self_role.h"
#include "tour.h"

namespace {
// One of every kind, and again from the beginning.
std::vector<Award> awards(size_t count) {
  const Award kinds[]{{EResourceType::Money, EMoneyType::Gold, 1250000},
                      {EResourceType::Hero, 2014, 1},
                      {EResourceType::Equip, 1050101, 1},
                      {EResourceType::HeroFrag, 3014, 20},
                      {EResourceType::Item, 4020501, 3},
                      {EResourceType::Gem, 3012101, 2},
                      {EResourceType::EquipFrag, 1050102, 5},
                      {EResourceType::Box, 1001001, 1},
                      {EResourceType::Mowen, 4011, 1},
                      {EResourceType::Talisman, 103, 1},
                      {EResourceType::Props, 1000001, 4}};
  std::vector<Award> all;
  for (size_t i = 0; i < count; ++i) all.push_back(kinds[i % std::size(kinds)]);
  return all;
}
}  // namespace

TEST_F(Tour, SharedPopups) {
  visit({
      {"qnMainWnd", [] { g_MainScene->showMain(); }},
      {"qnMessageBoxWnd", [] { g_MainScene->showMessageBoxWnd(text(10682)); }},
      {"qnMessageNewBoxWnd", [] { g_MainScene->showUnDiamondBoxWnd(kIgnored); }},
      {"qnExitGameWnd", [] { g_MainScene->showExitGameWnd(); }},
      {"qnWsConnectWait", [] { g_MainScene->showWsConnectWaitWnd(); }},
      {"qnAwardWnd", [] { g_MainScene->showAwardWnd(awards(5)); }, {.seconds = 1}},
      {"qnAwardMuchWnd", [] { g_MainScene->showAwardMuchWnd(awards(22)); }},
      {"qnAwardFoldWnd", [] { g_MainScene->showAwardFoldWnd(awards(10)); }, {.seconds = 4}},
      {"qnAwardFoldWnd few", [] { g_MainScene->showAwardFoldWnd(awards(5)); }, {.seconds = 1}},
      {"qnAwardMuchWnd few", [] { g_MainScene->showAwardMuchWnd(awards(7)); }},
      {"qnLockTipWnd", [] { g_MainScene->showLockTipWnd(EFuncType::Bloody); }},
      {"qnLockTipWnd pass", [] { g_MainScene->showUpgradeLockTipWnd(); }},
      {"qnBuyCombatWnd", [] { g_MainScene->showBuyCombatWnd(EBuyType::E_Arena, 2, 10); }},
      {"qnBuyCombatWnd grade", [] { g_MainScene->showBuyCombatWnd(EBuyType::E_Grade, 9, 10); }},
      {"qnItemBatchWnd money", [] { g_MainScene->showItemBatchWnd(EBatchType::E_LimitTimeHero, 3); }},
      {"qnItemBatchWnd mine",
       [] {
         g_MainScene->showItemBatchWnd(EBatchType::E_EndlessExchange, 12, {"", 1, awards(4), 30});
       }},
      {"qnFightPowerUpWnd",
       [] {
         g_Self->initFightPower = 1000;
         g_MainScene->showFightPowerUpWnd();
         g_Bubble.bubbleErrorCode(text(10682), 30103);
       },
       {.seconds = 1.4}},
      {"qnInvestigationWnd", [] { g_MainScene->showInvestigationWnd(); }},
      {"qnOnlineAwardWnd", [] { g_MainScene->showOnlineAwardWnd(awards(4)); }},
  });
}
