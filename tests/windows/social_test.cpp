// Friends, the player's card, mail and rankings, by touch.
#include "company.h"
#include "engine/list_view.h"
#include "gamebase/text.h"
#include "gamecore/combat_system.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/friend_handler.h"
#include "gamecore/social/mail_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/ranks/msg_rank.h"
#include "gamelogic/team/msg_formation.h"
#include "in_game.h"
#include "practice/fellows.h"
#include "practice/social/mail.h"

using testing::HasSubstr;

namespace {
// Plays friends, player cards, mail and rankings by touch as kVeteran. The others are either
// fellows that the game provides or a second player added to the same world, whose requests actAs
// carries out for him. What they do reaches the open windows as news, so many checks look at a
// window that was opened before the change.
struct SocialWindows : InGame {
  SocialWindows() { enter(kVeteran); }
  static bool isEnabled(const std::string& name) { return control<Button>(name).isEnabled(); }
  // Looks in the topmost window only, so the window with the tabs must not be covered.
  static bool isMarked(const std::string& tab) { return g_Windows.top()->at(tab + "/point").visible; }
  static int rowsOf(const std::string& list) { return control<ListView>(list).count(); }
};
}  // namespace

TEST_F(SocialWindows, FellowsBecomeFriendsAndReturnGifts) {
  follow("friend", "qnFriendWnd");
  EXPECT_TRUE(sees("empty"));
  press("tab2");
  press("list/btnAdd");
  EXPECT_FALSE(isEnabled("list/btnAdd"));
  press("btnApplyAll");
  EXPECT_FALSE(isEnabled("btnApplyAll"));
  press("btnRefresh");
  // The refresh brings new fellows to apply to, but can't be repeated at once.
  EXPECT_TRUE(isEnabled("btnApplyAll") && !isEnabled("btnRefresh"));
  play("type edName \" nobody at all \"\ntap btnSearch\nwait 0.3");
  EXPECT_TRUE(sees("empty"));

  press("tab1");
  // The fellows have accepted by themselves, so the list is already filled.
  ASSERT_EQ(rowsOf("list"), 8);
  EXPECT_FALSE(sees("btnGain"));
  const long long points = owned(EMoneyType::Friendly);
  press("btnGive");
  EXPECT_FALSE(isEnabled("btnGive"));
  press("btnGain");
  EXPECT_GT(owned(EMoneyType::Friendly), points);
  // Gives the fellows time to return the gifts. Only after that is there something to collect and
  // the tab marked.
  wait(3);
  EXPECT_TRUE(isMarked("tab1"));
  press("btnGiveAll");
  wait(3);
  // One gift from each of the eight friends, out of the 30 allowed a day. The next day starts
  // again at 0.
  EXPECT_EQ(read("lbGained"), "8/30");
  EXPECT_FALSE(isMarked("tab1"));
  passDays(1);
  EXPECT_EQ(read("lbGained"), "0/30");

  press("btnPlayer");
  press("btnDelete");
  press("btnOk");
  EXPECT_EQ(rowsOf("list"), 7);

  // Read before the chat opens, because the friends' window closes with that step.
  const std::string name = read("lbName");
  press("btnChat");
  EXPECT_EQ(read("lbTitle"), name);
  EXPECT_FALSE(isShown("qnFriendWnd"));
}

TEST_F(SocialWindows, ARealPlayerAppliesIsFoughtAndTheBattleIsShared) {
  Player& other = addCompanion(driver.world(), driver.player().serverId, "Mengde");
  // Gives him a line-up with a single hero, as the test needs the battle to end in a victory.
  layOver(other, parsed(R"({"data": {"BattleLayout": {"Layout": [0, 0, 0, 0, 4104]}}})"));
  // Applies before the window is opened, so the mark on the tab must be there from the start.
  actAs(driver.world(), other, "GS_Friends_Apply_Req", {{"PlayerId", driver.player().id()}});
  follow("friend", "qnFriendWnd");
  EXPECT_TRUE(isMarked("tab3"));
  press("tab3");
  press("btnAgree");
  press("btnRefuseAll");  // of fellows
  EXPECT_TRUE(sees("empty"));
  press("tab1");
  EXPECT_EQ(read("lbState"), text(10206));

  press("btnPlayer");
  EXPECT_TRUE(sees("btnDelete") && !sees("btnShield"));
  press("btnChallenge");
  until("qnEmbattleWnd");
  EXPECT_FALSE(isShown("qnTipPlayerWnd"));
  press("btnFight");
  until("qnBalanceWinWnd");
  // The share button comes only after the result has been shown for a while, and sharing has to be
  // confirmed.
  play("until control btnShare\nwait 2\ntap btnShare\ntap btnOk\nwait 0.5");
  // The battle has to be ended before the link to the chat can be followed.
  g_CombatSystem->finish();
  follow("chat", "qnChatWnd");
  EXPECT_EQ(read("Enemy/lbName"), "Mengde");
  // Pressing the shared battle fetches its result, which then opens above the chat.
  press("Enemy");
  EXPECT_TRUE(log.contains("CS_Chat_ActionBattleResult_Ack"));
  EXPECT_NE(top(), "qnChatWnd");
}

TEST_F(SocialWindows, WhoHasJustLeftIsNoFriendOnHisCardEither) {
  Player& other = addCompanion(driver.world(), driver.player().serverId, "Mengde");
  const json::object self{{"PlayerId", driver.player().id()}};
  // Both sides of the friendship are settled by requests, without touching a window, so that the
  // card is the first thing opened.
  actAs(driver.world(), other, "GS_Friends_Apply_Req", self);
  actAs(driver.world(), driver.player(), "GS_Friends_ApplyPass_Req", {{"PlayerId", other.id()}});
  follow("friend", "qnFriendWnd");
  press("btnPlayer");
  ASSERT_TRUE(sees("btnDelete"));
  // The card stays open while he leaves. Its buttons must change by the news alone, without being
  // opened again.
  actAs(driver.world(), other, "GS_Friends_Delete_Req", self);
  wait(0.5);
  EXPECT_TRUE(!sees("btnDelete") && sees("btnAdd"));
}

TEST_F(SocialWindows, ACardOffersWhatFitsItsKind) {
  const long long fellow = fellowId(driver.player().serverId, 30);
  // Opens the card for the given kind and returns the names of the shown buttons in a fixed order,
  // each followed by a space. An empty string thus means that the card offers none of them.
  const auto actions = [&](long long id, int kind, int param = 0) {
    GS_Formation_TipsInfo_Req(id, kind, param);
    wait(0.3);
    std::string all;
    for (const char* name : {"btnArenaFight", "btnArenaSweep", "btnChallenge", "btnAdd", "btnDelete", "office"})
      if (g_Windows.top()->at(name).isShown()) all += std::string(name) + " ";
    return all;
  };
  // With his own rank at 20, an opponent at 12 can only be fought, while one at 30, who stands
  // below him, can also be swept.
  change(R"({"data": {"ArenaInfo": {"Rank": 20}}})");
  EXPECT_EQ(actions(fellow, EFormationTip::Arena, 12), "btnArenaFight ");
  EXPECT_EQ(actions(fellow, EFormationTip::Arena, 30), "btnArenaFight btnArenaSweep ");
  EXPECT_EQ(actions(driver.player().id(), EFormationTip::Stranger), "");
  EXPECT_EQ(actions(fellow, EFormationTip::Legion, 340), "btnChallenge btnAdd office ");
  EXPECT_EQ(read("lbLegion"), "340");
  press("btnShield");
  press("btnAdd");
  // The fellow accepted at once, so the same card now offers to delete him instead of adding him.
  EXPECT_EQ(actions(fellow, EFormationTip::Legion, 340), "btnChallenge btnDelete office ");
  press("heroes/btnTouch");
  EXPECT_TRUE(isShown("qnTipHeroWnd"));
  play("key back");

  // At this level the challenge is still locked: the card stays and no request goes out.
  change(R"({"data": {"RoleBaseInfo": {"Level": 12}}})");
  press("btnChallenge");
  EXPECT_TRUE(isShown("qnTipPlayerWnd") && !hasSent("GS_Friends_FightPreview_Req"));

  follow("friend", "qnFriendWnd");
  press("tab4");
  // On this tab the button lifts the shield set from the card, which empties both the list and the
  // handler's record.
  press("btnShield");
  EXPECT_TRUE(sees("empty") && g_Self->kChatHandler->shielding.empty());
}

TEST_F(SocialWindows, AnOpponentOfTheArenaIsFoughtFromHisCard) {
  follow("arena", "qnArenaWnd");
  press("item1/btnPlayer");
  until("qnTipPlayerWnd");
  press("btnArenaFight");
  until("qnEmbattleWnd");
  EXPECT_FALSE(isShown("qnTipPlayerWnd"));
}

TEST_F(SocialWindows, MailBringsAwardsAndIsTranslated) {
  // The welcome has to be there first, or the count of two mails below would depend on chance.
  driver.waitFor("the welcome, without asking for it", [] { return g_Self->kMailHandler->hasRedPoint(); });
  driver.world().transact([&] {
    sendMail(driver.world(), driver.player().id(),
             {3, {"12"}, {{EResourceType::Money, EMoneyType::Diamond, 77}}, true, "https://example.org/"});
  });
  follow("mail", "qnMailWnd");
  EXPECT_EQ(read("lbCount"), "2/2");
  // Neither mail has been opened and this one still holds its diamonds, so there is nothing to
  // delete yet and a message says so.
  press("btnDeleteAll");
  EXPECT_EQ(toast(), text(11691));

  press("btnMail");
  const std::string content = read("lbContent");
  // The parameter must have been put into the text, and the colour marks must not be visible to
  // the reader.
  EXPECT_TRUE(content.find("12") != content.npos && content.find("color") == content.npos) << content;
  // A mail can't be deleted before its awards are taken. The button appears once btnGet has paid
  // the 77 diamonds.
  EXPECT_TRUE(sees("btnLink") && !sees("btnDelete"));
  press("btnTranslate");
  EXPECT_THAT(g_Self->kChatHandler->preTransStr, HasSubstr("[88]"));
  EXPECT_EQ(read("result/lbText"), content);
  play("key back");

  const long long diamonds = owned(EMoneyType::Diamond);
  press("btnGet");
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds + 77);
  wait(3);
  press("btnDelete");
  EXPECT_FALSE(isShown("qnMailDetailWnd"));
  // Only the welcome is left, and it has not been read.
  EXPECT_EQ(read("lbCount"), "1/1");

  press("btnTakeAll");
  EXPECT_FALSE(g_Self->kMailHandler->hasRedPoint());
  wait(3);
  follow("mail", "qnMailWnd");
  // With the awards taken, the same button that refused before now empties the box.
  press("btnDeleteAll");
  EXPECT_TRUE(sees("empty"));
}

TEST_F(SocialWindows, ABoardStaysWhereItIsScrolledToAndPaysItsAwards) {
  follow("rank", "qnRankWnd");
  EXPECT_TRUE(sees("btnRoleLevel/point"));
  press("btnForce");
  EXPECT_EQ(read("own/lbValue"), "24-4");
  play("key back");
  press("btnRoleLevel");
  EXPECT_EQ(read("own/lbValue"), "70");

  // The wait lets the list come to rest, since an offset read while it still moves would differ
  // from the later one in any case.
  play("drag listRank 0 300\nwait 3");
  const Vec2 scrolled = control<ListView>("listRank").offset();
  // Asks for the same board again, as a refresh would. The new data must not throw the list back
  // to its beginning.
  GS_Rank_Top_Req();
  GS_Rank_List_Req(ERankType::RoleLevel, false);
  wait(0.5);
  EXPECT_EQ(control<ListView>("listRank").offset(), scrolled);
  press("top1/btnTop");
  EXPECT_TRUE(isShown("qnTipPlayerWnd"));
  play("key back");

  press("btnAward");
  const long long diamonds = owned(EMoneyType::Diamond);
  press("btnTake");
  EXPECT_GT(owned(EMoneyType::Diamond), diamonds);
  wait(3);
  // An award is paid once: afterwards it is shown as taken and the button no longer works.
  EXPECT_TRUE(sees("taken") && !isEnabled("btnTake"));
}
