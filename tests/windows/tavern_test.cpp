/*
 * Plays through the tavern: drawing heroes, the reveal of the cards, buying what a draw lacks,
 * choosing a country and making wishes. Tests reach the state they need by playing to it, by
 * pushing changes to the player or by handing a ready answer to its handler, and then judge the
 * screen and the requests sent. A draw ends in a result window whose buttons come only after the
 * hero cards are tapped away, which is the work of watchReveal; a test has to call it before it
 * uses those buttons.
 */
#include <gmock/gmock.h>

#include "engine/sprite.h"
#include "engine/stage.h"
#include "gamebase/message_table.h"
#include "gamebase/text.h"
#include "gamecore/combat_scene.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/messages/answer_table.h"
#include "gamelogic/tavern/screens.h"
#include "in_game.h"
#include "practice/player.h"

namespace {
struct Tavern : InGame {
  // Taps the hero cards away until the buttons come; how many there were.
  int watchReveal() {
    int cards = 0;
    // Both conditions are needed, because between two cards there may be neither a card window nor
    // the button. The limit of 100 steps, 0.2 seconds of waiting each, lets a reveal that never
    // ends fail the checks after it instead of hanging the run.
    for (int step = 0; step < 100 && (isShown("qnBarGetHeroCardWnd") || !sees("btnSure")); ++step) {
      if (isShown("qnBarGetHeroCardWnd")) {
        ++cards;
        tap("btnTouchTest");
      }
      wait(0.2);
    }
    return cards;
  }
};
}  // namespace

TEST_F(Tavern, ANewPlayerDrawsForFreeAndThenBuys) {
  enter();
  tap("btnBar");
  until("qnBarWnd");
  EXPECT_EQ(read("lbTimes"), "20");
  EXPECT_FALSE(sees("tabCountry") || sees("wish1"));
  tap("btnOne");
  until("qnBarGetItemWnd");
  watchReveal();
  EXPECT_TRUE(sees("card1/new"));

  // The free draw is spent: once more offers what he lacks, the first at half the price.
  tap("btnAgain");
  until("qnBarMoneyWnd");
  wait(0.3);
  // Ten at the full price of 200 make 2,000; only the single one is halved, and once it is bought
  // it costs 200 as well.
  EXPECT_EQ(read("one/btnBuy") + " " + read("ten/btnBuy"), "100 2,000");
  tap("one/btnBuy");
  wait(1);
  EXPECT_EQ(read("one/btnBuy"), "200");
  EXPECT_EQ(owned(EMoneyType::Diamond), 200);
  log.lines.clear();
  // The 200 diamonds left can't pay 2,000, so the tap must not send a request. The log was cleared
  // just before so that the first purchase isn't taken for this one.
  tap("ten/btnBuy");
  EXPECT_FALSE(hasSent("GS_Exchange_Discount_Req"));
  play("key back\nwait 3\nkey back");
  ASSERT_FALSE(isShown("qnBarMoneyWnd"));

  tap("btnAgain");
  wait(0.5);
  EXPECT_TRUE(g_Self->kBarHandler->isAgain);
  watchReveal();
  tap("btnSure");
  // Two draws have been made, the free one and the bought one: 20 - 2 = 18 remain, and 2 of 30
  // count towards the target.
  EXPECT_EQ(read("lbTimes"), "18");
  EXPECT_EQ(read("lbTarget"), "2/30");
  EXPECT_EQ(owned(EMoneyType::BarSoldier), 0);
}

TEST_F(Tavern, ShowsAllThatTheTableHasInItsScene) {
  enter(kVeteran);
  // These rows replace the whole scene table, which is global; the load at the end of the test
  // puts the usual ones back for the tests that follow.
  kSceneTable.read(*parseJson(R"([{"id": 128, "bg": "image/qn_background/bg_weiguo1.png", "bgScale": 3,
    "fg": "kit/point", "layerList": [{"sprite": "kit/pin", "zorder": 5}]}])"));
  showBarWnd(EBarTab::Friend);
  std::vector<std::string> pictures;
  // The cast below is unchecked, so each child of layerScene has to be a Sprite.
  for (const auto& layer : stage().scene().at("layerScene").children())
    pictures.push_back(static_cast<const Sprite&>(*layer).picture()->path);
  EXPECT_THAT(pictures, testing::IsSupersetOf({"kit/point", "kit/pin"}));
  kSceneTable.load();
}

TEST_F(Tavern, RareHeroesStopTheRevealForTheirCards) {
  enter(kVeteran);
  showBarWnd();
  // A new SR hero twice, an SSR hero whom he has, a new R hero, fragments, and gold.
  const char* const answer =
      R"({"AwardList": [[5, 1008, 1], [5, 1008, 1], [5, 2014, 1], [5, 1101, 1], [7, 2004, 5], [1, 1, 9]]})";
  // The awards go straight to the handler of the answer, with no draw requested, so the test
  // decides what is drawn.
  runAnswer(*gameServerAnswers().find(MSG_ID("GS_Bar_Draw_Ack")), parsed(answer), {{"BarType", int(EBarType::Friend)}});
  play("key back");
  EXPECT_TRUE(isShown("qnBarGetTenWnd"));
  // Six awards, but only two of them stop the reveal.
  EXPECT_EQ(watchReveal(), 2);
  EXPECT_TRUE(sees("card1/new") && !sees("card1/count"));
  // The same hero came on the card before, so by now he is no longer new and is shown with a
  // count.
  EXPECT_TRUE(!sees("card2/new") && sees("card2/count"));
  // He has this hero already: the card tells 80 instead of the 1 in the answer.
  EXPECT_EQ(read("card3/lbCount"), "×80");
  EXPECT_TRUE(sees("card5/fragment"));
  // Gold, the sixth award, gets no card, and the shared list below leaves it out too.
  EXPECT_FALSE(sees("card6"));
  EXPECT_EQ(read("price/judged"), "100");
  EXPECT_TRUE(isShown("qnAwardWnd"));
  tap("btnShare");
  wait(0.3);
  tap("btnOk");
  EXPECT_EQ(toText(at(sent("CS_Chat_BarShare_Req"), "AwardList")),
            "[[5,1008,1],[5,1008,1],[5,2014,1],[5,1101,1],[7,2004,5]]");
}

TEST_F(Tavern, ARefusedDrawHoldsAllButtonsForAWhile) {
  enter();
  // One draw costs 10, as the 95 fall to 85 at the end; ten at that rate would take 100, so they
  // are refused.
  change(R"({"give": [[1, 15, 95]]})");
  showBarWnd(EBarTab::Friend);
  tap("btnTen");
  wait(0.1);
  EXPECT_EQ(toast(), text(10699));
  // Only 0.1 seconds after the refusal the single draw is still held back, though it could be paid
  // for. The wait of 3 seconds outlasts the hold.
  tap("btnOne");
  EXPECT_FALSE(hasSent("GS_Bar_Draw_Req"));
  wait(3);
  tap("btnOne");
  until("qnBarGetItemWnd");
  EXPECT_EQ(owned(EMoneyType::Friendly), 85);
}

TEST_F(Tavern, TargetsCountriesAndOdds) {
  enter(kVeteran);
  change(R"({"data": {"BarInfo": {"Country": {"TargetAward": {"Count": 32}}}}})");
  fakeState();
  g_GameData.edit().OperateInfo.reset();
  showBarWnd(EBarTab::Time);
  EXPECT_TRUE(sees("wish1") && sees("tabCountry/new"));
  tap("tabCountry");
  EXPECT_FALSE(sees("tabCountry/new"));
  // Noted before the target is claimed and the country changed, because the check further down
  // covers both: 600 gained and 100 spent leave 500 more.
  const long long diamonds = owned(EMoneyType::Diamond);
  tap("btnTarget");
  wait(0.3);
  // Claiming takes 30 off the count and keeps the rest: 32 - 30 = 2.
  EXPECT_EQ(read("lbTarget"), "2/30");

  play("tap btnCountry\nwait 0.3");
  EXPECT_FALSE(sees("country1/btnChoose"));
  play("tap country3/btnChoose\nwait 0.3\ntap btnOk\nwait 0.3");
  EXPECT_TRUE(sees("country3/pick"));
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds + 600 - 100);

  play("tap btnPool\nwait 0.3");
  EXPECT_EQ(read("lbChance"), text(11601) + "7.20%");
}

TEST_F(Tavern, WishesAreMadeWithinTheRules) {
  enter(kVeteran);
  // Set before the window opens, so that it finds one hero with six stars, one with five and the
  // others with three.
  for (HeroInfo& hero : driver.player().data.HeroList)
    hero.HeroBaseInfo.Star = hero.key() == 4001 ? 6 : hero.key() == 1001 ? 5 : 3;
  change(R"({"data": {"BarInfo": {"HopeInfo": {"HopeList": [{"Index": 1, "TemplateId": 1002, "State": 1}]}}}})");
  showBarWnd();
  play("tap wish1/btnWish\nwait 0.3");
  const auto refusal = [this](const std::string& control) {
    tap(control);
    wait(0.1);
    return toast();
  };
  // The wish for 1002 set up above can't be taken back, which is why 1002 is still in the list
  // sent at the end.
  EXPECT_EQ(refusal("place2/btnDec"), text(11506));
  EXPECT_EQ(refusal("list/btnTouch#1"), text(11502, 7));
  EXPECT_EQ(refusal("list/btnTouch#11"), text(11504));
  // This one is accepted: it is 1001, who joins 1002 in the request. The same eleventh entry is
  // then refused with another message than before.
  tap("list/btnTouch#2");
  EXPECT_EQ(refusal("list/btnTouch#11"), text(11503));
  tap("btnConfirm");
  play("until closed qnBarHopeHeroWnd");
  EXPECT_EQ(toText(at(sent("GS_Bar_SetHopeHero_Req"), "HopeList")), "[1001,1002]");
  EXPECT_TRUE(sees("wish1/face"));
  EXPECT_NE(read("lbReset"), "");
}

TEST_F(Tavern, ADrawnCardComesToRestOnItsPlace) {
  enter(kVeteran);
  showBarGetItemWnd(EBarType::Normal, {EResourceType::HeroFrag, 2103, 5});
  for (int frame = 0; frame < 45 * 3; ++frame) driver.frame(frame % 10 == 0);
  // The card may still be up to 3 units off its place at x 360, y 1480 - 640 = 840, after 135
  // frames.
  EXPECT_LT((middleOf("card1/body") - Vec2{360, 1480 - 640}).length(), 3);
}

TEST_F(Tavern, AServerWhoseClockLagsIsAskedForNewWishesOnceASecond) {
  enter(kVeteran);
  showBarWnd();
  wait(0.2);
  log.lines.clear();
  for (int frame = 0; frame < 45 * 3; ++frame) {
    // Set anew on each frame, so that the refresh stays overdue whatever an answer has brought in
    // the meantime.
    g_GameData.edit().BarInfo.edit().HopeInfo.edit().NextRefresh = 1;
    g_GameEventMgr.sendEvent(Event_Update_Money);
    driver.frame();
  }
  // Each log line is handed over as a list of its own, which turns the search for the last request
  // into a test of that single line.
  const auto asks = [](const std::string& line) { return !lastRequest({line}, "GS_Bar_Data_Req").is_null(); };
  // The 135 frames make about three seconds: one request at the start and one for each second gone
  // by give at most four, where a request on every frame would give 135.
  EXPECT_THAT(std::ranges::count_if(log.lines, asks), testing::AllOf(testing::Ge(1), testing::Le(4)));
}
