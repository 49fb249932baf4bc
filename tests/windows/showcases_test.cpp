/*
 * Follows the showcases for new heroes and rare weapons, from the arrival of the awards to the
 * closing of the last window. They are started either by an answer with an award list, which
 * chains several shows, or directly by showBarGetHeroCardWnd with a callback. A tap or the back
 * key leads on, and the tests check that nothing is skipped, lost or left locked.
 */
#include "gamebase/resource_view.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/login/login.h"
#include "in_game.h"

using Showcases = InGame;

TEST_F(Showcases, AwardsAreShownOneAfterTheOtherToTheEnd) {
  enter(kVeteran);
  // Two of a new hero, and a third on his own, one that he has, two rare weapons, and gold.
  const char* const answer =
      R"({"DataChange": {}, "AwardList": [[5, 2004, 2], [5, 2004, 1], [5, 2014, 1], [4, 1050101, 2], [1, 1, 5]]})";
  g_Self->kDataChange->update(parsed(answer));
  wait(0.1);
  // Comes only 0.1 seconds after the card opened and must not close it.
  g_Windows.clickBackSDK();
  EXPECT_TRUE(sees("words/new") && sees("joins")) << "he can't have seen it yet";
  // Each further card is for a hero he already has, so it shows the fragments he gets instead of
  // the words for a new one.
  for (const int hero : {2004, 2014}) {
    play("key back");
    wait(0.5);
    EXPECT_EQ(read("caption/lbName"), resourceView(EResourceType::Hero, hero).name);
    EXPECT_FALSE(sees("words/new") || sees("joins"));
    EXPECT_EQ(read("lbFragments"), "×" + numText(fragmentsFor({EResourceType::Hero, hero, 1}).count));
  }
  tap("btnTouchTest");

  until("qnBarGetNewHeroWnd");
  wait(0.3);
  EXPECT_TRUE(sees("list/btnItem#3"));
  EXPECT_FALSE(sees("list/btnItem#4"));
  tap("btnSure");

  until("qnShowNewEquipWnd");
  // Touches are locked while the show begins. They must work again at the end, or the game would
  // no longer react to the player.
  EXPECT_FALSE(stage().isTouchEnabled());
  wait(1.8);
  tap("btnTouchTest");
  wait(1.8);
  EXPECT_FALSE(isShown("qnAwardWnd"));
  play("key back");
  until("qnAwardWnd");
  EXPECT_FALSE(isShown("qnShowNewEquipWnd"));
  EXPECT_TRUE(stage().isTouchEnabled());
}

TEST_F(Showcases, NobodyWaitsInVainWhenASecondCardComesOverTheFirst) {
  enter();
  std::string calls;
  showBarGetHeroCardWnd({{EResourceType::Hero, 2004, 1}}, [&] { calls += "a"; });
  // The second card arrives while the first is open and has to wait its turn. Neither callback may
  // run before both cards are closed, and then they run in the order of the calls.
  showBarGetHeroCardWnd({{EResourceType::Hero, 2014, 1}}, [&] { calls += "b"; });
  for (const int hero : {2004, 2014}) {
    EXPECT_EQ(read("caption/lbName"), resourceView(EResourceType::Hero, hero).name);
    EXPECT_EQ(calls, "");
    tap("btnTouchTest");
  }
  EXPECT_EQ(calls, "ab");
}

TEST_F(Showcases, AGreatHeroAsksForARatingInTheStoresThatHaveThem) {
  enter();
  fakeState();
  // An empty answer or "2" still allows the question, while "3" and "false" forbid it. In the iOS
  // cases level 1 is enough, whereas huawei asks at 50 but not at 49. Where the channel or level
  // doesn't fit, the pending mark stays; a forbidden question still uses it up.
  const struct {
    int channel, level;
    bool fromTarget;
    const char* asked;
    bool asks, staysPending;
  } cases[] = {{EChannelType::iOS, 1, true, "", true, false},       {EChannelType::iOS, 1, true, "3", false, false},
               {EChannelType::iOS, 1, true, "false", false, false}, {EChannelType::huawei, 49, false, "", false, true},
               {EChannelType::huawei, 50, false, "2", true, false}, {EChannelType::mx, 50, true, "", false, true}};
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    g_Login->channel = c.channel;
    g_GameData.edit().RoleBaseInfo.edit().Level = c.level;
    // A reference to the game's own flag, so that the check below sees whether the window has used
    // it up.
    bool& pending = c.fromTarget ? g_Self->kForceHandler->targetAwardSun : g_Self->kBoxHandler->boxAwardSSR;
    pending = true;
    setConfigValue("first_appcomment", c.asked);
    showBarGetHeroCardWnd({{EResourceType::Hero, 3014, 1}});
    tap("btnTouchTest");
    EXPECT_EQ(isShown("qnAppCommment"), c.asks);
    if (c.asks) g_Windows.top()->hide();
    // Reads the flag and clears it in one step, so that one left pending can't reach the next
    // case.
    EXPECT_EQ(std::exchange(pending, false), c.staysPending);
  }
}
