// The guild by touch, against the practice server.
#include "gamebase/count_text.h"
#include "gamecore/combat_system.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild/screens.h"
#include "gamelogic/guild_activities/screens.h"
#include "in_game.h"
#include "in_guild.h"
#include "practice/readers.h"

namespace {
// Starts a test as the veteran at qnLegionNoWnd, the window the "legion" link opens for a player
// without a guild. Tests then join through btnQuick, an application or found(), and change the
// server's guild with changeGuild() to see how the open windows follow.
struct GuildRoad : InGame {
  GuildRoad() {
    enter(kVeteran);
    follow("legion", "qnLegionNoWnd");
  }
  void back() {
    play("key back");
    wait(0.2);
  }
  // btnCreate is pressed twice: first to reach the form with edName, then to send it. `terms`
  // names the control that sets who may enter. It returns once qnLegionWnd is up, so a caller can
  // press that window's buttons at once.
  void found(const std::string& name, const std::string& terms) {
    press("btnCreate");
    type("edName", name);
    press(terms);
    press("btnCreate");
    until("qnLegionWnd");
  }
};
}  // namespace

TEST_F(GuildRoad, WhoHasJustJoinedSeesWhatHisGuildHasDoneToday) {
  press("btnQuick", 2);
  // The expected side starts from the server's own guild and is put into the player's language. It
  // then passes through LegionDetail as the client's copy did, so a field that type doesn't hold
  // can't make the two texts differ.
  Json detail = detailOf(*guildOf(driver.world(), driver.player()));
  putIntoWords(driver.world(), languageOf(driver.world(), driver.player().guid), detail);
  EXPECT_EQ(toText(toJson(*myLegion().legionDetail)), toText(toJson(fromJson<LegionDetail>(detail))));
}

TEST_F(GuildRoad, WhoIsTakenInWhileHeIsElsewhereIsTold) {
  // He applies and leaves by two steps back before the answer is in, so the news has to reach him
  // outside the guild windows.
  type("edSearch", "1002");
  press("btnSearch");
  press("btnGuild");
  press("btnApply");
  back();
  back();
  driver.waitFor("the news", [] { return toast() == text(13051, text(12911)); });
  EXPECT_EQ(top(), "qnMainWnd");
}

TEST_F(GuildRoad, WhatOthersDecideReachesTheWindowsThatAreOpen) {
  press("btnCreate");
  // The request goes out past the open form, as if he had been taken in some other way. The form
  // must give way to the guild's window by itself.
  g_SendRequest("GS_Legion_JoinQuick_Req", json::object());
  until("qnLegionWnd");
  EXPECT_EQ(top(), "qnLegionWnd") << "he founds none any more";

  const long long self = g_Self->getPlayerId();
  // While he is an Adviser the applicants' window may stay. The change of level checks that news
  // of the guild alone doesn't close it; losing the post does.
  changeGuild(driver, [=](Guild& guild) { guild.set.Adviser.push_back(self); });
  showLegionApplyWnd();
  changeGuild(driver, [](Guild& guild) { guild.level = 2; });
  EXPECT_EQ(top(), "qnLegionApplyWnd");
  changeGuild(driver, [=](Guild& guild) { std::erase(guild.set.Adviser, self); });
  EXPECT_EQ(top(), "qnLegionWnd");

  // The award window is opened while the boss is unhurt and isn't opened again, so btnClaim has to
  // appear through the news alone.
  changeGuild(driver, [](Guild& guild) { guild.bossId = 1, guild.bossHurt = 0; });
  showLegionBossAward();
  EXPECT_FALSE(sees("btnClaim"));
  changeGuild(driver, [](Guild& guild) { guild.bossHurt = 1e12; });
  EXPECT_TRUE(sees("btnClaim"));
}

TEST_F(GuildRoad, AMemberAppliesDonatesDinesRollsAndLeaves) {
  type("edSearch", "none");
  press("btnSearch");
  EXPECT_EQ(toast(), text(10679));
  type("edSearch", "1002");
  press("btnSearch");
  press("btnGuild");
  press("btnApply");
  EXPECT_EQ(toast(), text(10670));
  until("qnLegionWnd");  // its leader has answered
  EXPECT_FALSE(isShown("qnLegionMemberWnd") || isShown("qnLegionNoWnd"));
  EXPECT_EQ(read("head/lbName"), text(12911));

  const long long coins = owned(EMoneyType::Legion);
  press("btnDonate");
  // After the last gift there is no long wait, so the toast read next is the one that tap has
  // raised.
  for (int gifts = 0; gifts < 4; ++gifts) {
    tap("gold/btnDonate");
    wait(gifts < 3 ? 3 : 0);
  }
  EXPECT_EQ(toast(), text(10393));
  EXPECT_EQ(owned(EMoneyType::Legion), coins + 60);
  back();

  // From the second visit on too, a link's window lies above the hall. A meal that ends there is offered anew.
  back();
  // Moves the clock to four seconds before hour 14 of tomorrow; passDays takes days, hence the
  // division. The first meal's price must be read within those seconds, and the wait(5) below then
  // carries the clock past the meal's end.
  passDays((startOf(today() + 1, 14) - 4 - calendarTime()) / kSecondsPerDay);
  follow("legion_dinner", "qnLegionDinnerWnd");
  EXPECT_EQ(top(), "qnLegionDinnerWnd");
  EXPECT_EQ(read("meal1/btnEatRich/lbPrice"), "20");
  wait(5);
  EXPECT_FALSE(sees("meal1/btnEatRich"));
  const long long diamonds = owned(EMoneyType::Diamond);
  // A missed meal can still be had, but for 40 diamonds, twice the price of 20 read above.
  press("meal1/btnMakeUp");
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds - 40);
  wait(3);
  press("meal2/btnMeal");
  EXPECT_EQ(toast(), text(11294));
  back();

  press("btnRolling");
  press("btnStart");
  EXPECT_FALSE(sees("btnEnd"));
  // btnEnd isn't there right after the start, so the script waits for it to appear before
  // pressing.
  play("until control btnEnd");
  EXPECT_EQ(read("price/lbPrice"), "10");
  press("btnEnd");
  wait(3);
  EXPECT_TRUE(sees("btnStart"));
  back();

  press("btnManage");
  EXPECT_FALSE(sees("btnChange") || sees("btnApplicants"));
  press("tabLog");
  EXPECT_THAT(read("lbLog"), testing::HasSubstr("Wanderer"));
  press("tabInfo");
  press("btnQuit");
  press("btnYes");
  EXPECT_EQ(top(), "qnMainWnd");
  // He has just left his guild, so the link for the boss ends at qnLegionNoWnd. The first btnQuick
  // doesn't take him in yet; btnClear has to come before the second.
  follow("legion_boss", "qnLegionNoWnd");
  press("btnQuick");
  press("btnClear");
  press("btnQuick");
  EXPECT_EQ(top(), "qnLegionBossWnd") << "what the link was for has waited until he had a guild";
  back();

  // He has rolled today in his former guild. Joining again doesn't bring the free roll back, but
  // the next day does.
  press("btnRolling");
  EXPECT_FALSE(sees("lbFree"));
  passDays(1);
  EXPECT_TRUE(sees("lbFree"));
}

TEST_F(GuildRoad, AFounderLeadsAndHandsOver) {
  found("Oath", "tickAsk");
  // The point on btnManage shows that someone has applied; the wait after it leaves time for more.
  // Two are let in, which makes 3 of 30 with the founder.
  play("until control btnManage/point");
  wait(30);
  press("btnManage");
  press("btnApplicants");
  press("btnPassAll");
  EXPECT_TRUE(sees("empty"));
  press("btnLimit");
  // 101 is refused with a toast and the window stays open, so 34 can be typed into the same field.
  // btnPlus makes it 35, the number the terms show afterwards.
  type("edLevel", "101");
  press("btnOk");
  EXPECT_EQ(toast(), text(10760));
  type("edLevel", "34");
  press("btnPlus");
  press("tickOpen");
  press("btnOk");
  back();
  EXPECT_EQ(read("lbTerms"), text(11473) + text(10405, 35));
  press("btnRecruit");
  EXPECT_EQ(toast(), text(10407));
  back();
  EXPECT_EQ(read("members/value"), "3/30");
  changeGuild(driver, [](Guild& guild) {
    guild.name = "Old-Oath";
    guild.icon = 1020;
    guild.nextApplicantAt = 0;
  });

  // A blank is no new name, and a name that stays is not tested.
  press("btnChange");
  type("edName", "Old-Oath ");
  // The second emblem is 1002 and differs from the 1020 set above, so there is a change to make.
  // Only the emblem may change: no request for a name goes out.
  press("btnEmblem#2");
  EXPECT_EQ(read("price/judged"), "50");
  press("btnChange");
  EXPECT_EQ(myLegionBase().Icon, 1002);
  EXPECT_FALSE(hasSent("GS_Legion_NameChange_Req"));
  back();
  press("btnWrite");
  // Colour tag, quotes and %s must come back as typed, so the notice can be neither used as a
  // format nor stripped of its tags.
  type("edNotice", "[color=0xff0000]'%s'");
  press("btnOk");
  EXPECT_EQ(read("lbNotice"), "[color=0xff0000]'%s'");

  press("btnQuit");
  EXPECT_EQ(toast(), text(11523)) << "before he is asked whether he is sure";
  press("tabList");
  // The order matters: option4 takes the members from three to two, and option3 gives the lead
  // away. After that btnManage is gone from the list, so nothing could follow it.
  for (const char* option : {"option4", "option3"}) {
    press("listMembers/btnManage");
    press(option);
    press("btnOk");
    press("btnOk");
  }
  EXPECT_EQ(myLegion().memberList.size(), 2u);
  EXPECT_FALSE(myLegion().isOfficer() || sees("listMembers/btnManage"));
}

TEST_F(GuildRoad, TheBossIsFoughtSweptAndClaimedUntilHeIsRemoved) {
  press("btnQuick");
  changeGuild(driver, [](Guild& guild) { guild.bossHurt = 0; });
  press("btnBoss");
  const long long diamonds = owned(EMoneyType::Diamond);
  // btnFight is a different button in each of the three windows, so each press waits for its
  // window. With a null `buff` none is bought; "btnBuff#2" costs the 20 diamonds checked below.
  const auto fight = [this](const char* buff) {
    press("btnFight");
    until("qnEmbattleWnd");
    press("btnFight");
    until("qnLegionBossBuffWnd");
    wait(0.4);
    if (buff) press(buff);
    press("btnFight");
    until("mxCombatWnd");
  };
  const auto leaveResult = [this] {
    // The battle runs to its own end. The limit of 300 rounds keeps one that never ends from
    // holding up the whole run.
    for (int waited = 0; waited < 300 && !isShown("qnWorldBossBalanceWnd"); ++waited) wait(1);
    wait(3);
    back();
    wait(0.5);
  };
  fight("btnBuff#2");
  leaveResult();
  EXPECT_EQ(top(), "qnLegionBossWnd");
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds - 20);
  const double hurt = myLegionInfo().BossInfo.MaxHurt;
  EXPECT_GT(hurt, 100'000);
  EXPECT_THAT(read("lbHurt"), testing::StartsWith(formatBossHurt(hurt)));

  press("btnSweep");
  until("qnWorldBossSweepWnd");
  wait(1);
  press("btnOk");
  press("btnRank");
  // The sweep repeats his best hurt, so after one fight and one sweep the ranking shows exactly
  // twice that value.
  EXPECT_EQ(read("lbHurt"), formatBossHurt(2 * hurt));
  back();
  press("btnRecord");
  EXPECT_EQ(read("lbName"), "Wanderer");
  back();
  press("btnAward");
  press("btnClaim");
  wait(3);
  EXPECT_TRUE(myLegion().getLegionBossAward(1));
  back();

  // Fight and sweep have used up his tries, so btnFight first offers another one for sale. Once it
  // is bought, fight() can start from the same window as before.
  press("btnFight");
  until("qnBuyCombatWnd");
  wait(0.4);
  press("btnOk");
  fight(nullptr);
  // He is removed in the middle of the battle. The toast comes at once, but the battle still runs
  // to its result, and closing that leads to the main window, since the boss's window is no longer
  // his.
  changeGuild(driver, [this](Guild& guild) { dismiss(driver.world(), guild, g_Self->getPlayerId()); });
  EXPECT_EQ(toast(), text(10681));
  leaveResult();
  EXPECT_EQ(top(), "qnMainWnd");
}

TEST_F(GuildRoad, ListsAreAskedForEveryTenSecondsWhateverTheClockDoes) {
  g_SendRequest("GS_Legion_JoinQuick_Req", json::object());
  until("qnLegionWnd");
  constexpr std::pair<const char*, void (*)()> lists[] = {
      {"GS_Legion_Members_Req", [] { showLegionMenuWnd(LegionMenu_List); }},
      {"GS_LegionAux_LogList_Req", [] { showLegionMenuWnd(LegionMenu_Log); }}};
  // The first round asks for both lists. The second follows within a second or so and must not
  // ask. Then the clock falls back by 400 days, and the third must ask again instead of waiting
  // until the old time is reached.
  for (const bool isDue : {true, false, true}) {
    for (const auto& [request, open] : lists) {
      // Without clearing the log, a request of an earlier round would still be found and the
      // second round would fail.
      log.lines.clear();
      open();
      wait(0.3);
      EXPECT_EQ(hasSent(request), isDue) << request;
    }
    if (!isDue) passDays(-400);  // it was ahead
  }
}
