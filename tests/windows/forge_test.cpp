// The smithy and the furnace, by touch.
#include "gamebase/count_text.h"
#include "gamecore/equip/equip_handler.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/smelting/screens.h"
#include "growth_goods.h"

namespace {
// Drives the equipment, gem, composing and smelting windows through named controls, then checks
// levels, stock, toasts and requests. Two states are in play: driver.player() is the server's
// player, while weapon(), owned() and g_GameData show what the client believes. An edit on the
// server's side is handed over with change(), so the tests call it before they read a window
// again. Where a test leaves it out on purpose, the client offers what the server will then
// refuse.
constexpr int kRubyTwo = 3022101, kRubyThree = 3033101;

struct Smithy : Growth {
  static const EquipInfo& weapon() { return ownedHero(kZhaoYun).EquipList.at(0).Equip; }
  static long long gems(int id) { return owned(EResourceType::Gem, id); }
  static long long chisels() { return owned(EResourceType::Money, EMoneyType::EquipHole); }

  // The order matters: the holes are set on the server's piece at level 60, change() hands them to
  // the client, and then the window opens by EquipId. Each pair is a shape and the gem in it, 0
  // for an empty hole.
  void openWithHoles(std::initializer_list<std::pair<int, int>> shapesAndGems) {
    setHoles(weaponOf(driver.player()), 60, shapesAndGems);
    change("{}");
    showEquipDetailWnd(weapon().EquipId);
    tap("tabGem");
  }
  // The rolling tests need a start where isAddition() is below 2; five different shapes give it.
  void openWithUnlikeHoles() { openWithHoles({{1, 0}, {2, 0}, {3, 0}, {4, 0}, {5, 0}}); }
};
}  // namespace

TEST_F(Smithy, APieceRisesGetsHolesAndAGem) {
  showHeroDetailWnd(ownedHero(kZhaoYun));
  touch({"tabEquip", "equipSlot1/btnItem", "btnUpgrade"});
  until("qnEquipDetailWnd");
  const double power = powerOf(kZhaoYun);
  // One level and three times ten from level 1: 1 + 1 + 30 = 32, and lbTo already names the next,
  // 33.
  touch({"btnOne", "btnTen", "btnTen", "btnTen"});
  EXPECT_EQ(weapon().Level, 32);
  EXPECT_EQ(read("lbTo"), text(10014, 33));
  EXPECT_GT(powerOf(kZhaoYun), power);

  // Level 32 is too low for a hole. Ten more make 42, enough for hole1, while hole2 is still
  // refused with another text.
  touch({"tabGem", "btnXiLian"});
  EXPECT_EQ(toast(), text(10743));
  touch({"tabLevel", "btnTen", "tabGem", "hole2/btnHole"});
  EXPECT_EQ(toast(), text(10744));
  touch({"hole1/btnHole", "btnOk"});
  ASSERT_EQ(weapon().GemList.size(), 1u);
  EXPECT_EQ(chisels(), 490);

  // Shape 1 is set by hand so that the ruby fits whatever the opening gave. The power is read
  // after this change, so the later rise comes from the gem alone.
  weaponOf(driver.player()).GemList[0].Shape = 1;
  change("{}");
  const double bare = powerOf(kZhaoYun);
  touch({"hole1/btnHole", "gem3012101/btnItem"});
  EXPECT_EQ(weapon().GemList[0].GemTid, kRuby);
  EXPECT_GT(powerOf(kZhaoYun), bare);

  // The removed ruby goes back to the stock, which makes 12 again. btnSet then picks a gem itself,
  // and the test accepts whichever it takes.
  touch({"btnGem", "btnRemove"});
  EXPECT_EQ(gems(kRuby), 12);
  touch({"btnSet"});
  EXPECT_NE(weapon().GemList[0].GemTid, 0);
}

TEST_F(Smithy, AClosedSocketOfAHeroSaysWhatItWaitsFor) {
  // Each pass leaves one condition unmet: first the level, 60, is high enough but the quality is
  // Blue, then the quality is Purple but the level only 20. The toast has to name the right one.
  for (const auto& [quality, level, why] : {std::tuple{EQuality::Blue, 60, 13071}, {EQuality::Purple, 20, 10743}}) {
    weaponOf(driver.player()).Quality = quality;
    setHoles(weaponOf(driver.player()), level, {});
    change("{}");
    showHeroGemWnd(ownedHero(kZhaoYun));
    touch({"piece1/hole1/btnHole"});
    EXPECT_EQ(toast(), text(why));
  }
}

TEST_F(Smithy, HolesRollUntilTheySuitAndNotOnceMore) {
  change(R"({"give": [[1, 36, 5000]]})");
  openWithUnlikeHoles();
  log.lines.clear();
  const long long before = chisels();
  touch({"autoGem", "option1", "btnSure"});
  // While the window is open the holes must not suit yet, or it has rolled past a result it should
  // have kept. The limit of 300 seconds ends a run without luck.
  for (int second = 0; second < 300 && isShown("qnEquipAutoGemWnd"); ++second) {
    ASSERT_LT(mxEquipHandler::isAddition(weapon().GemList), 2);
    wait(1);
  }
  // Time for a surplus roll to show itself; it could spoil the matching shapes. Each request must
  // also have cost exactly 10.
  wait(3);
  EXPECT_GE(mxEquipHandler::isAddition(weapon().GemList), 2);
  EXPECT_EQ(before - chisels(), 10 * timesSent("GS_Equip_HoleRefresh_Req"));
}

TEST_F(Smithy, TheRollingWaitsForAnswersAndThePlayerDoesNot) {
  openWithUnlikeHoles();
  log.lines.clear();
  line().delay = 2;
  touch({"autoGem", "option3", "btnSure"});
  // The answer takes 2 seconds, so after 1.5 it is still on its way and no second request may have
  // gone out.
  wait(1.5);
  EXPECT_EQ(timesSent("GS_Equip_HoleRefresh_Req"), 1);
  tap("btnCancel");
  EXPECT_FALSE(isShown("qnEquipAutoGemWnd"));
  // The late answer has to arrive before the log is cleared, or it would run into the next part.
  line().delay = 0;
  wait(2);
  log.lines.clear();

  // The server knows of less money than the client, and refuses.
  fakeState();
  driver.player().pay({{EResourceType::Money, EMoneyType::EquipHole, 485}});
  driver.player().commit();
  touch({"btnXiLian"});
  wait(4);
  EXPECT_EQ(timesSent("GS_Equip_HoleRefresh_Req"), 1);
  EXPECT_FALSE(isShown("qnEquipAutoGemWnd"));
  EXPECT_EQ(toast(), text(10663));
}

TEST_F(Smithy, StarsAreTriedUntilCancelled) {
  weaponOf(driver.player()).Quality = EQuality::Red;
  change(R"({"give": [[3, 4012401, 50]]})");
  openWithHoles({});
  touch({"tabStar", "autoStar", "btnStar"});
  wait(5);
  touch({"btnCancel"});
  const int tries = timesSent("GS_Equip_StarUpgrade_Req");
  EXPECT_GE(tries, 3);
  // Five seconds gave at least three tries, so three more would show any that went on after the
  // cancel.
  wait(3);
  EXPECT_EQ(timesSent("GS_Equip_StarUpgrade_Req"), tries);
  EXPECT_GT(weapon().Star, 0);
}

TEST_F(Smithy, FiveGemsMakeOneAndNoneIsOfferedTwice) {
  // Three rubies are left: one is the gem to be raised, two fill material1 and material2. Emptying
  // and refilling must not count one of them again, so material3 stays bare and nothing is sent.
  driver.player().pay({{EResourceType::Gem, kRuby, 9}, {EResourceType::Gem, kMagicRuby, 5}});
  change("{}");
  showGemComposeWnd(kRuby);
  touch({"btnFill", "material1/btnMaterial", "btnFill", "btnCompose"});
  EXPECT_FALSE(hasSent("GS_Bag_GemCompose_Req"));
  EXPECT_TRUE(sees("material2/gem") && !sees("material3/gem"));

  // Two more make five, one gem and four materials. The result may have either of two ids, hence
  // the sum.
  change(R"({"give": [[6, 3012102, 2]]})");
  touch({"btnFill", "btnCompose"});
  EXPECT_EQ(gems(kRuby) + gems(kMagicRuby), 0);
  EXPECT_EQ(gems(kRubyTwo) + gems(kRubyTwo + 1), 1);
  EXPECT_TRUE(isShown("qnGemComposeWnd"));  // with the new one
  EXPECT_FALSE(sees("material1/gem"));
}

TEST_F(Smithy, ARefusedMaterialLeavesNoTraceInTheNextComposition) {
  change(R"({"give": [[6, 3022101, 3]]})");
  openWithHoles({{1, kRubyTwo}});
  touch({"hole1/btnHole", "btnUpgrade", "btnFill", "material4/btnMaterial"});
  until("qnGemPreviewWnd");
  const std::vector<Award> lesser{{EResourceType::Gem, kRuby, 12}, {EResourceType::Gem, kMagicRuby, 5}};
  // Paid on the server without change(): the client still offers to make the fourth material from
  // lesser gems, and the server refuses it.
  driver.player().pay(lesser);
  touch({"btnSure"});
  EXPECT_FALSE(sees("material4/gem"));

  // Five rubies make the missing kRubyTwo. With the gem in the hole and the three given, that is
  // the fifth, and the hole rises to kRubyThree.
  change(R"({"give": [[6, 3012101, 5]]})");
  touch({"material4/btnMaterial", "btnSure"});
  EXPECT_TRUE(sees("material4/gem"));
  touch({"btnCompose"});
  EXPECT_EQ(weapon().GemList[0].GemTid, kRubyThree);
  for (int slot = 1; slot <= 4; ++slot) EXPECT_FALSE(sees(fillText("material%d/gem", slot)));
}

TEST_F(Smithy, AnItemIsComposedOfThoseComposedBefore) {
  constexpr int least = 5032001, middle = 5033001, best = 5034001;
  driver.player().pay({{EResourceType::Item, middle, 18}});
  change("{}");
  showComposeWnd(best, 1);
  touch({"btnCompose"});
  EXPECT_FALSE(hasSent("GS_Bag_ItemCompose_Req"));
  // Two more of the middle kind complete the material for one of the best, and trail/btnItem leads
  // back to it. None of the middle kind is left over.
  showComposeWnd(middle, 2);
  touch({"btnCompose", "trail/btnItem", "btnCompose"});
  EXPECT_EQ(owned(EResourceType::Item, least), 32);
  EXPECT_EQ(owned(EResourceType::Item, middle), 0);
  EXPECT_EQ(owned(EResourceType::Item, best), 1);
}

TEST_F(Smithy, ItClosesWhenItsPieceIsGone) {
  // A copy, since the entry that holds the id is erased below and the id is used once more.
  const std::string id = g_GameData->EquipList.at(0).EquipId;
  showEquipDetailWnd(id);
  wait(0.3);
  eraseByKey(driver.player().data.EquipList, id);
  change("{}");
  EXPECT_FALSE(isShown("qnEquipDetailWnd"));
  showEquipDetailWnd(id);
  EXPECT_FALSE(isShown("qnEquipDetailWnd"));
}

TEST_F(Smithy, EquipmentAndFragmentsBringWhatThePreviewSaid) {
  const auto souls = [] { return owned(EResourceType::Money, EMoneyType::EquipSoul); };
  touch({"btnSmelt", "btnEquipSmelt", "btnSmelt"});
  EXPECT_EQ(toast(), text(10696));
  touch({"thing1050101/btnItem", "shelf5", "thing1050102/btnItem", "btnMax", "btnOk", "btnSmelt"});
  const std::string promised = read("qnDecomposeEquipGetWnd/list");
  touch({"btnYes"});
  // 4000 is what the player had before, so the difference is the gain. The list names other things
  // too, hence a substring.
  EXPECT_THAT(promised, testing::HasSubstr(formatMoney(double(souls() - 4000))));
  EXPECT_EQ(owned(EResourceType::EquipFrag, 1050102), 0);
  EXPECT_EQ(g_GameData->EquipList.size(), 4u);

  wait(2.5);
  touch({"shelf1", "btnFast", "btnYes", "btnSmelt", "btnYes"});
  EXPECT_EQ(g_GameData->EquipList.size(), 1u);
}

TEST_F(Smithy, FragmentsOfHeroesBecomeSoulInAWindowBuiltAnew) {
  change(R"({"give": [[7, 2105, 30]]})");
  for (int visit = 1; visit <= 2; ++visit) {
    showHeroSmeltWnd();
    touch({"slot1/btnAdd", "frag2105/btnItem", "btnOk", "btnSure"});
    const std::string promised = read("lbGet");
    const long long before = owned(EResourceType::Money, EMoneyType::HeroSoul);
    touch({"btnDecompose"});
    EXPECT_EQ(promised, numText(owned(EResourceType::Money, EMoneyType::HeroSoul) - before));
    EXPECT_NE(promised, "0");
    wait(1.5);
    // Frees the windows so that the second visit has to build its own; the new fragments give it
    // something to smelt.
    g_Windows.freeAllExistWin();
    change(R"({"give": [[7, 2105, 30]]})");
  }
}

TEST_F(Smithy, AHeroStartsOver) {
  showDecomposeList();
  touch({"btnHeroReset", "btnReset"});
  EXPECT_EQ(toast(), text(10731));
  touch({"btnHero", "hero2002/btnTouch"});
  EXPECT_TRUE(sees("returns"));
  touch({"btnReset"});
  wait(1.5);
  EXPECT_EQ(ownedHero(2002).HeroBaseInfo.Level, 1);
  EXPECT_EQ(owned(EResourceType::Item, 4060401), 2);
  EXPECT_GT(owned(EResourceType::Money, EMoneyType::HeroExp), 3'000'000);
}
