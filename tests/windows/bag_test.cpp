/*
 * Drives the bag and the windows opened from it, checking the labels, the requests sent and what
 * the player owns afterwards. Every test starts as the veteran with the same full bag, and change
 * alters his goods while windows are open. look reopens the bag and picks one thing by tab, shelf
 * and id, and go presses a button and waits for its window. Many expected numbers follow from the
 * stock in that bag.
 */
#include "bag_goods.h"
#include "gamebase/text.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bag/bag_entry.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/main/screens.h"
#include "in_game.h"

using testing::ElementsAre;

namespace {
class Bag : public InGame {
 protected:
  Bag() {
    enter(kVeteran);
    change(kFullBag);
  }

  void openBag() {
    // Windows left by an earlier step are closed first, so each look starts from a fresh bag.
    closeAllBut("qnMainWnd");
    showBagWnd();
    wait(0.1);
  }
  void look(const char* tab, const char* shelf, int id) {
    openBag();
    for (const std::string& control : std::vector<std::string>{tab, shelf, "thing" + numText(id) + "/btnItem"})
      tap(control);
    wait(0.3);
  }
  void go(const char* control, const char* window) {
    tap(control);
    until(window);
    wait(0.3);
  }
};
}  // namespace

TEST_F(Bag, TheCityLeadsThereAndItsListsKeepTheirOrderAndShelves) {
  showMain(EMainTab::City);
  go("btnBag/button", "qnBagWnd");
  // Opening the bag is enough to clear the mark for new boxes.
  EXPECT_FALSE(g_Self->kNewTagHandler->isNewTag(ENewTagType::BagBox));
  EXPECT_FALSE(g_Windows.findExistWin("qnBagWnd")->at("tab3").visible);
  std::vector<int> boxes;
  for (const BagEntry& entry : bagEntries(kItemTab, kBoxShelf)) boxes.push_back(entry.id);
  EXPECT_THAT(boxes, ElementsAre(kTenAtOnceBox, kPiecesBox, kChoiceBox, 4004001, kRandomBox));
  EXPECT_EQ(read("thing3010001/lbPieces"), "50/20");

  tap("tab2");
  EXPECT_EQ(read("lbCount"), "5/200");  // neither what is worn nor fragments
  EXPECT_TRUE(sees("wearer"));
  tap("shelf5");
  EXPECT_FALSE(sees("thing1050102/point"));
  tap("tab1");
  tap("btnClose");
  openBag();
  // Only the tab is tapped after reopening: the fragment is in sight because the tab has kept
  // shelf5.
  tap("tab2");
  EXPECT_EQ(read("thing1050102/lbPieces"), "35/40");
}

TEST_F(Bag, FragmentsMakeEquipmentAndHeroesOnceThereAreEnough) {
  look("tab2", "shelf5", kSword);
  EXPECT_EQ(read("btnOpen"), text(10836));
  showFragComposeWnd(kSword, EEquipSlotType::Bag);
  wait(0.3);
  tap("btnCompose");
  // With 35 of 40 fragments the window opens, but composing sends nothing.
  EXPECT_FALSE(hasSent("GS_Equip_Compose_Req"));

  // Five more bring the sword from 35 to 40; the hero's fragments are filled up for the second
  // half.
  change(R"({"give": [[8, 1050102, 5], [7, 4103, 5]]})");
  EXPECT_EQ(read("lbCount"), "40/40");  // in the window that is open
  look("tab2", "shelf5", kSword);
  go("btnOpen", "qnFragComposeWnd");
  tap("btnCompose");
  play("until closed qnFragComposeWnd");
  EXPECT_TRUE(g_Self->kEquipHandler->btempIdEquipHave(kSword));
  EXPECT_FALSE(isShown("qnBagItemDetailWnd"));  // the stack is used up

  openBag();
  showFragComposeWnd(4103, EEquipSlotType::Hero);
  wait(0.3);
  tap("btnCompose");
  play("until closed qnFragComposeWnd");
  EXPECT_NE(ownHero(4103), nullptr);
}

TEST_F(Bag, BoxesOpenAsManyAtOnceAsTheirKindAllows) {
  const struct {
    int box;
    const char *window, *first;
    long long left;
  } cases[]{{kRandomBox, "qnBagBoxOpen", "100", 50},
            {kTenAtOnceBox, "qnBagBoxOpen", "10", 5},
            {kPiecesBox, "qnComposeBox", "1", 10}};
  // The stepper starts at 100 and 10 for the first two kinds. The third is made of pieces, 20 to a
  // box: it starts at 1, and the most that 50 pieces allow is two, which leaves 50 - 2 x 20 = 10.
  for (const auto& [box, window, first, left] : cases) {
    look("tab1", "shelf1", box);
    go("btnOpen", window);
    EXPECT_EQ(read("stepper/lbCount"), first);
    tap("btnMin");
    EXPECT_EQ(read("stepper/lbCount"), "1");
    tap("btnMax");
    tap("btnOk");
    play("until closed qnBagItemDetailWnd");
    EXPECT_EQ(owned(EResourceType::Box, box), left);
  }
  look("tab1", "shelf1", kPiecesBox);
  // Ten pieces do not make a box, so there is nothing to open.
  EXPECT_FALSE(sees("btnOpen"));

  look("tab1", "shelf1", 4004001);  // the only one: nobody is asked
  tap("btnOpen");
  play("until closed qnBagItemDetailWnd");
  EXPECT_EQ(owned(EResourceType::Box, 4004001), 0);
}

TEST_F(Bag, TheOpeningsOfAChoiceBoxAreSharedOut) {
  look("tab1", "shelf1", kChoiceBox);
  go("btnOpen", "qnBagBoxPreview");
  tap("btnOk");
  EXPECT_EQ(toast(), text(10697));
  // Five taps that add up to the three openings the box has: two for choice 2, one for choice 1,
  // and choice 3 taken back to none. One more is refused.
  for (const char* step : {"choice2/btnAdd", "choice3/btnAdd", "choice3/btnDec", "choice1/btnAdd", "choice2/btnAdd"})
    tap(step);
  tap("choice3/btnAdd");
  EXPECT_EQ(toast(), text(10698));
  tap("btnOk");
  play("until closed qnBagBoxPreview");
  // The list follows the order in which the choices were first touched, and a choice put back to
  // zero is still sent.
  EXPECT_EQ(at(sent("GS_Bag_SelectBoxOpen_Req"), "OpenList"), parsed("[[2, 2], [3, 0], [1, 1]]"));
  EXPECT_EQ(owned(EResourceType::Box, kChoiceBox), 0);
}

TEST_F(Bag, ASaleLeavesTheRestOnShow) {
  const long long gold = owned(EResourceType::Money, EMoneyType::Gold);
  look("tab1", "shelf2", 4010401);
  EXPECT_FALSE(sees("btnSell"));
  look("tab1", "shelf2", kSaleItem);
  go("btnSell", "qnBagItemSell");
  tap("stepper/btnAdd");
  EXPECT_EQ(read("total/lbSum"), "40");
  tap("btnOk");
  wait(0.3);
  // The gain must match the sum shown before the sale.
  EXPECT_EQ(owned(EResourceType::Money, EMoneyType::Gold), gold + 40);
  EXPECT_TRUE(isShown("qnBagItemDetailWnd"));
  EXPECT_EQ(textOf(g_Windows.findExistWin("qnBagItemDetailWnd")->at("lbOwned")), text(11053) + "38");
}

TEST_F(Bag, ExpiredPropsAreOfferedForSaleOnceForEachOpening) {
  change(kExpiredProps);
  openBag();
  ASSERT_TRUE(isShown("qnBagItemExpireTmSell"));
  play("key back");
  // Long enough to show that the offer does not come back during the same opening.
  wait(1.5);
  EXPECT_FALSE(isShown("qnBagItemExpireTmSell"));

  openBag();
  wait(0.3);
  EXPECT_EQ(read("sum1/lbSum"), "5,000");
  tap("btnSell");
  wait(0.3);
  // Each entry holds kind, id and count. One prop remains afterwards and is not part of the sale.
  EXPECT_EQ(at(sent("GS_Bag_ItemSale_Req"), "SaleList"), parsed("[[2, 1000005, 3], [2, 1000003, 2]]"));
  EXPECT_EQ(g_GameData->PropsList.size(), 1u);
}

TEST_F(Bag, AFrameIsActivatedAndEquipmentShared) {
  look("tab1", "shelf5", kFrameProps);
  go("btnOpen", "qnActiveWnd");
  EXPECT_FALSE(isShown("qnBagItemDetailWnd"));

  look("tab2", "shelf3", 1020201);
  tap("btnShare");
  wait(0.3);
  // The button is found by its label, not by its name.
  tap("=" + getLayoutTextTable("确定"));
  const Json slot = at(sent("CS_Chat_EquipShare_Req"), "SrcSlot");
  // A piece lying in the bag has no wearer, so the hero is given as -1.
  EXPECT_EQ(fromJson<int>(at(slot, "HeroTid")), -1);
  EXPECT_EQ(fromJson<int>(at(slot, "SlotType")), EEquipSlotType::Bag);
}

TEST_F(Bag, TheCountSelectorAnswersOnceAndWithNoneWhenLeft) {
  std::vector<int> answers;
  // Both passes choose the maximum first, so the 0 comes from closing the window and not from an
  // untouched stepper. Two answers in the end mean one for each window.
  for (const char* last : {"btnOk", "btnClose"}) {
    showBagItemCountSelWnd({EResourceType::EquipFrag, kSword},
                           [&](int count, const Award&) { answers.push_back(count); });
    wait(0.3);
    tap("btnMax");
    tap(last);
  }
  EXPECT_THAT(answers, ElementsAre(35, 0));  // all that he has
}
