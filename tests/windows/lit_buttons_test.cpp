// A button that is lit is not refused: where the server would say no, it looks dim, or its window tells what is
// lacking. `build/drive` with `roam` names those that break this.
#include "drive/refusals.h"
#include "gamecore/contests/bgz_handler.h"
#include "gamecore/domain/world_map_handler.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/doors/screens.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/world_map/msg_world_map.h"
#include "growth_goods.h"
#include "practice/domain/domain.h"

namespace {
constexpr int kZhangFei = 2002, kZhugeLiang = 2004, kCrest = 4091;

// The entry stays in the list with a count of 0. A kind of money that he has no entry for is left
// as it is.
void emptyPurse(Player& player, int money) {
  if (ResourceStack* const purse = findIn(player.data.MoneyList, money, &ResourceStack::Id)) purse->Count = 0;
}
// The stock stands at its maximum while its time mark goes back an hour, so time has passed for
// which there is no room.
void fillGranary(Player& player) {
  WorldResource& stock = domainOf(player).Resource;
  stock.Food = stock.FoodMax;
  stock.FoodTm -= kSecondsPerHour;
}
void giveCrest(Player& player) { player.give({{EResourceType::Mowen, kCrest, 1}}); }
void showZhangFei() { showHeroDetailWnd(ownedHero(kZhangFei)); }
}  // namespace

TEST_F(InGame, WhatIsLitIsNotRefused) {
  const struct {
    const char* what;
    void (*prepare)(Player&);
    void (*open)();
    // Touched in this order. A name that comes twice, as btnTakeOn or btnSet, is touched again
    // once the first touch has had its effect.
    std::vector<const char*> touches;
  } cases[]{
      {"a clue, when all are known",
       [](Player& player) { player.data.BgzInfo.edit().MapClue.assign(kBgzSteps, 1); },
       showBgzXiansuoWnd,
       {"btnBribery"}},
      {"the best equipment, when he wears it", [](Player&) {}, showZhangFei, {"tabEquip", "btnTakeOn", "btnTakeOn"}},
      {"the best gems, when they are set",
       [](Player& player) {
         setHoles(weaponOf(player), 60, {{1, 0}});
       },
       [] { showHeroGemWnd(ownedHero(kZhaoYun)); },
       {"btnSet", "btnSet"}},
      {"a crest that somebody wears",
       giveCrest,
       showZhangFei,
       {"tabMowen", "mowen1/btnEmpty", "thing4091/btnItem", "btnWear", "mowen1/btnItem", "btnDeco", "btnOk"}},
      {"a hero, without souls for him",
       [](Player& player) { emptyPurse(player, EMoneyType::HeroSoul); },
       [] { showFragComposeWnd(kZhugeLiang, EEquipSlotType::Hero); },
       {"btnCompose"}},
      {"food, when the granary is full",
       fillGranary,
       [] { GS_World_Data_Req(true); },
       {"node1001/btnTouch", "tab3", "collect1/btnTouch"}},
  };
  enter(kVeteran);
  for (const auto& [what, prepare, open, touches] : cases) {
    closeAllBut("qnMainWnd");
    prepare(driver.player());
    // prepare has altered the practice server's player. The empty change adds nothing of its own
    // and lets the client learn of that before the window opens.
    change("{}");
    open();
    Refusals refusals;
    for (const char* const name : touches) {
      wait(0.4);
      // The button is looked up before it is touched, since the touch may close the window that
      // holds it.
      refusals.afterTouch(name, control(name));
      touchAt(middleOf(name));
    }
    // The loop waits before a touch, not after it, so the last one needs its own time to be
    // answered.
    wait(0.4);
    EXPECT_THAT(refusals.counts, testing::IsEmpty()) << what;
  }
}
