// The popups that every feature uses.
#include "gamebase/bubble.h"
#include "gamebase/text.h"
#include "gamecore/goods/batch_goods.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/more_fights.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/main/screens.h"
#include "tour.h"

namespace {
// One of every kind, and again from the beginning.
std::vector<Award> awardsOf(size_t count) {
  // The order counts, since a short request takes only the first kinds. Of these eleven,
  // awardsOf(4) gives gold, a hero, a piece of equipment and hero fragments; awardsOf(10) leaves
  // out only the props; awardsOf(22) goes through the list exactly twice. A count of 0 gives an
  // empty list.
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

// The award windows are visited with both long and short lists, since their layout has to hold for
// either: 22 and 7 awards in one, 10 and 5 in the other.
TEST_F(Tour, SharedPopups) {
  visit({
      {"qnMainWnd", [] { showMain(); }},
      {"qnMessageBoxWnd", [] { showMessageBoxWnd(text(10682)); }},
      {"qnMessageNewBoxWnd", [] { showUnDiamondBoxWnd(kIgnored); }},
      {"qnExitGameWnd", [] { showExitGameWnd(); }},
      {"qnWsConnectWait", [] { showWsConnectWaitWnd(); }},
      {"qnAwardWnd", [] { showAwardWnd(awardsOf(5)); }, {.seconds = 1}},
      {"qnAwardMuchWnd", [] { showAwardMuchWnd(awardsOf(22)); }},
      {"qnAwardFoldWnd", [] { showAwardFoldWnd(awardsOf(10)); }, {.seconds = 4}},
      {"qnAwardFoldWnd few", [] { showAwardFoldWnd(awardsOf(5)); }, {.seconds = 1}},
      {"qnAwardMuchWnd few", [] { showAwardMuchWnd(awardsOf(7)); }},
      {"qnLockTipWnd", [] { showLockTipWnd(EFuncType::Bloody); }},
      {"qnLockTipWnd pass", [] { showUpgradeLockTipWnd(); }},
      {"qnBuyCombatWnd", [] { offerMoreFights(EBuyType::E_Arena); }},
      {"qnBuyCombatWnd grade", [] { offerMoreFights(EBuyType::E_Grade); }},
      {"qnItemBatchWnd money", [] { showItemBatchWnd(EBatchType::E_LimitTimeHero, 3); }},
      {"qnItemBatchWnd mine",
       [] {
         // Here the batch is described by hand, with four awards and a function that answers 12,
         // where the stop above only names a type and a number.
         showItemBatchWnd(EBatchType::E_EndlessExchange, {"", 1, awardsOf(4), [] { return 12; }, 30});
       }},
      {"qnFightPowerUpWnd",
       [] {
         // The starting power is set before the window opens, so it has a fixed value to start
         // from. The bubble is sent after it, so that both are looked at in the same stop within
         // 1.4 seconds.
         g_Self->initFightPower = 1000;
         showFightPowerUpWnd();
         g_Bubble.bubbleErrorCode(text(10682), 30103);
       },
       {.seconds = 1.4}},
      {"qnInvestigationWnd", [] { showInvestigationWnd(); }},
      {"qnOnlineAwardWnd", [] { showOnlineAwardWnd(awardsOf(4)); }},
  });
}
