/*
 * Plays the world map by touch in a running game: how it is dragged, zoomed and drawn, and what
 * its places offer, from studies and fog to the smithy and the dice. Tests of WorldMap start with
 * a veteran's map open, press controls by name and compare labels, toasts and requests with the
 * domain and the purse. The first test uses plain InGame, since it has to switch hasOwnFields
 * itself before it asks for the data. passDays moves the game's clock by days or parts of them,
 * while wait lets answers, animations and once-a-second labels catch up.
 */
#include <bit>
#include <set>

#include "engine/scroll_view.h"
#include "gamebase/text.h"
#include "gamecore/domain/world_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/world_map/parts.h"
#include "gamelogic/world_map/screens.h"
#include "headless_canvas.h"
#include "in_game.h"
#include "practice/refusal.h"

namespace {
class WorldMap : public InGame {
 protected:
  WorldMap() {
    // Set before entering, so that the world data fetched from then on carries it.
    line().hasOwnFields = true;  // when everything was last collected
    enter(kVeteran);
    play("tap btnList/button\ntap btnWorldMap/button");
    until("qnWorldMapWnd");
  }
  // Looked up at each call, so that no test holds on to a map whose window has been closed.
  static ScrollView& map() { return control<ScrollView>("map"); }
};
}  // namespace

TEST_F(InGame, ADomainIsRedOnlyWhereItsServerSaysSinceWhen) {
  enter(kVeteran);
  for (const bool isTold : {false, true}) {
    line().hasOwnFields = isTold;
    // The data is asked for again after each switch, as the flag only shows in an answer. Two days
    // without collecting then make the domain red if it knows since when, and leave it alone if
    // not.
    g_SendRequest("GS_World_Data_Req", json::object());
    wait(0.3);
    passDays(2);
    EXPECT_EQ(g_Self->kWorldMapHandler->hasRedPoint(), isTold);
  }
}

TEST_F(WorldMap, IsDraggedAndZoomedWithinItsLimits) {
  EXPECT_EQ(map().offset(), (Vec2{-990, -110}));
  play("drag node1001 100 0");
  // -990 + 100 is -890, so the map has to have followed the finger for nearly the whole way.
  EXPECT_GT(map().offset().x, -900);
  EXPECT_FALSE(isShown("qnWorldMainWnd")) << "a drag is no tap";
  wait(2);

  const Vec2 city = middleOf("node1001");
  // Thirty steps of 1.01 multiply to about 1.35, enough to run into the upper limit. The zoom may
  // stretch to 1.2 while pinched and settles at 1.18 afterwards.
  for (int i = 0; i < 30; ++i) stage().pinch(city - Vec2{90, 0}, city + Vec2{90, 0}, 1.01f);
  EXPECT_FLOAT_EQ(map().zoom(), 1.2f);
  EXPECT_LT((middleOf("node1001") - city).length(), 1) << "what lies between the fingers stays there";
  wait(1);
  EXPECT_FLOAT_EQ(map().zoom(), 1.18f);
  stage().wheel(city, -50);
  wait(1);
  EXPECT_FLOAT_EQ(map().zoom(), 0.52f);

  play("key back");
  EXPECT_TRUE(g_MainScene->isAtHome());
  showWorldMapWnd();
  // Back leads home, but this way out closes the map and leaves him elsewhere in the main scene.
  press("way4/button");
  EXPECT_TRUE(g_MainScene->isOnlyMainVisible() && !g_MainScene->isAtHome()) << "among the heroes";
}

// Nor beside the frame of a wide window: it would look as if nothing had loaded.
TEST_F(WorldMap, IsNowhereASheetOfOneColour) {
  // A canvas that is already open may have other settings, so it is closed and a headless one with
  // wide sides takes its place.
  if (canvasRenderer()) closeCanvas();
  ASSERT_TRUE(openCanvas({.sides = 600, .headless = true}));
  constexpr int width = 1920, block = 160;
  for (const Vec2 way : {Vec2{}, {2000, 2000}}) {
    map().setOffset(map().offset() + way);
    const std::vector<Color> pixels = seenInWindow({0, 0, width, 1480});
    // Seven rows of twelve blocks, from 160 to 1280 in height, leaving out the top and the bottom
    // of the window.
    for (int y = 160; y + block <= 1300; y += block)
      for (int x = 0; x + block <= width; x += block) {
        std::set<std::uint32_t> colours;
        // Every sixteenth line is enough: ten lines of 160 pixels give 1600 samples for a block.
        // The index counts on pixels lying row by row, 1920 to a row.
        for (int line = y; line < y + block; line += 16)
          for (int at = line * width + x; at < line * width + x + block; ++at)
            colours.insert(std::bit_cast<std::uint32_t>(pixels[size_t(at)]));
        EXPECT_GT(colours.size(), 4u) << x << ", " << y << " after " << way.x;
      }
  }
  closeCanvas();
}

// It would cut its sign, and take the finger.
TEST_F(WorldMap, NoCloudLiesOnAPlaceInTheOpen) {
  map().setOffset({-600, -110});
  wait(1);
  Node& farm = control("node4001");
  // Two units inside the left edge, at half height: a cloud that overlaps the farm's border would
  // catch this touch.
  touchAt(farm.worldOf({2, farm.size.h / 2}));
  wait(0.4);
  EXPECT_TRUE(isShown("qnWorldFarmWnd"));
}

TEST_F(WorldMap, ADomainStudiesLiftsFogBuildsAndCollects) {
  // The fog refuses him until the first study is done. Afterwards the same press leads to a
  // question, and btnOk pays 10,000 gold.
  press("fog49");
  EXPECT_EQ(toast(), text(11790, 1));
  press("node1001/btnTouch");
  press("tab2");
  press("tech1/btnTouch");
  EXPECT_EQ(domain().Resource.Food, 300);
  play("key back");

  const long long gold = owned(EResourceType::Money, EMoneyType::Gold);
  press("fog49");
  press("btnOk");
  wait(2);
  EXPECT_FALSE(sees("fog49"));
  EXPECT_EQ(owned(EResourceType::Money, EMoneyType::Gold), gold - 10'000);

  press("node4001/btnTouch");
  press("tab2");
  press("btnUp");
  EXPECT_EQ(read("lbLastLevel"), text(10014, 2)) << "the window follows the building";
  play("key back");
  wait(0.1);
  EXPECT_EQ(read("node4001/lbLevel"), "2");

  passDays(0.5);
  press("node1001/btnTouch");
  press("tab3");
  press("collect1/btnTouch");
  // Half a day is 12 hours of yield on top of the 300 that were left. The tolerance of 5 covers
  // the time that the presses take.
  EXPECT_NEAR(domain().Resource.Food, 300 + 12 * domain().perHour(WorldYield::Food), 5);
  EXPECT_EQ(read("collect1/lbValue"), "+0");
}

TEST_F(WorldMap, TheQuizTeachesARecipeAndTheSmithyCasts) {
  // The right answers by question id, starting at id 1. Which three questions come is read from
  // the domain, so the test holds for any draw: question 4, for example, needs right[3], answer 1.
  constexpr int right[] = {2, 3, 4, 1, 2, 3};
  press("node6001/btnTouch");
  for (size_t step = 0; step < 3; ++step) {
    EXPECT_EQ(read("lbStep"), numText(int(step) + 1) + "/3");
    press("answer" + numText(right[domain().AskInfo.QuestionList[step].QuestionId - 1]));
    press("btnNext");
  }
  EXPECT_FALSE(isShown("qnWorldEventAskWnd"));
  press("node6001/btnTouch");
  EXPECT_TRUE(isShown("qnWorldEventRollingWnd")) << "the dice have waited behind the quiz";
  closeAllBut("qnWorldMapWnd");

  press("node2001/btnTouch");
  press("btnAddCast");
  press("recipe3");
  press("btnActive");
  EXPECT_FALSE(sees("recipe3/spriteLock"));
  press("recipe1");
  // Read before the stepper is touched, since the same labels then show the values for two: time
  // from 2 to 4, material from 200 to 400.
  const std::string forOne = read("lbTime") + read("costs/needed");
  press("stepper/btnAdd");
  EXPECT_EQ(forOne + " " + read("lbTime") + read("costs/needed"), text(10614, 2) + "/200 " + text(10614, 4) + "/400");
  press("btnCast");
  EXPECT_EQ(sent("GS_WorldSmithy_Cast_Req"), (Json{{"CraftId", 1}, {"Count", 2}}));
  play("key back\nkey back");
  EXPECT_TRUE(sees("inUse")) << "the slot is filled anew";

  // 0.2 of a day is 4.8 hours, long enough for both pieces.
  passDays(0.2);
  wait(1.1);
  const Award& product = mxWorldSmithyCastTable.getRecord(1)->award;
  const long long before = owned(product.type, product.id);
  press("btnTake");
  EXPECT_EQ(owned(product.type, product.id), before + 2 * product.count);
  // Two pieces give 40 experience; the single one in the next test gives 20.
  EXPECT_EQ(domain().SmithyInfo.exp, 40);
  EXPECT_TRUE(domain().SmithyInfo.CastList.empty());
}

TEST_F(WorldMap, ACastIsCancelledForItsMaterialsOrEndedForDiamonds) {
  const auto cast = [this] {
    showWorldSmithyCastWnd(1);
    press("btnCast");
    showWorldSmithyWnd();
    wait(1.1);
  };
  const long long gold = owned(EResourceType::Money, EMoneyType::Gold);
  cast();
  EXPECT_EQ(owned(EResourceType::Money, EMoneyType::Gold), gold - 20'000);
  press("btnCancel");
  // Cancelling gives back the whole 20,000 and frees the slot.
  EXPECT_EQ(owned(EResourceType::Money, EMoneyType::Gold), gold);
  EXPECT_TRUE(sees("btnAddCast"));

  const long long diamonds = owned(EResourceType::Money, EMoneyType::Diamond);
  cast();
  // Half an hour isn't enough to finish, so there is a price for the rest and nothing to take yet.
  // Hurrying ends the work, but the product still has to be taken.
  passDays(0.5 / 24);
  wait(1.1);
  EXPECT_EQ(read("lbPrice"), "15");
  EXPECT_FALSE(sees("btnTake"));
  press("btnHurry");
  EXPECT_EQ(owned(EResourceType::Money, EMoneyType::Diamond), diamonds - 15);
  press("btnTake");
  EXPECT_EQ(domain().SmithyInfo.exp, 20);

  showWorldSmithyUpWnd();
  press("btnUp");
  // One cast has brought 20 experience, too little for the next level of the smithy.
  EXPECT_THAT(toast(), testing::HasSubstr(getErrorCodeMap(ERefusal::NoExperience)));
}

TEST_F(WorldMap, TheDiceHoldTheirGemsAndEndForTheDay) {
  showWorldEventRollingWnd();
  press("btnStart");
  press("btnStart");
  EXPECT_EQ(domain().RollingInfo.RollingCount, 1) << "no roll while the reels run";
  const long long diamonds = owned(EResourceType::Money, EMoneyType::Diamond);
  for (int roll = 2; roll <= 4; ++roll) {
    wait(6);
    // A copy, because the next roll changes the state it is compared with. A reel that shows 7
    // must show 7 again.
    const std::vector<int> before = domain().RollingInfo.RollingState;
    press("btnAgain");
    for (size_t reel = 0; reel < before.size(); ++reel)
      EXPECT_TRUE(before[reel] != 7 || domain().RollingInfo.RollingState[reel] == 7);
  }
  // The first three rolls are free and each later one costs 10: after four rolls, 10 * (4 - 3) =
  // 10.
  EXPECT_EQ(owned(EResourceType::Money, EMoneyType::Diamond), diamonds - 10 * (domain().RollingInfo.RollingCount - 3));
  wait(6);
  press("btnEnd");
  EXPECT_FALSE(domain().RollingInfo.OpenState);
}
