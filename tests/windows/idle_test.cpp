/*
 * Checks the idle mode in two ways: its rules alone, by giving IdleProgress a state, a player
 * level and a time, and its windows and scene by touch against the practice server. Most tests put
 * the player at a level with standAt() or a patch through change(), then open a window and read
 * what it shows. Gains depend on the time since they were last taken, so tests move the clock or
 * the start of the gains instead of waiting. The scene plays on behind the windows, and what it
 * shows is read from its teams, its coins and its speech.
 */
#include "engine/canvas.h"
#include "engine/lists.h"
#include "engine/progress_bar.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/idle/idle_system.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/idle/screens.h"
#include "guiding.h"
#include "in_modes.h"

namespace {
struct Idle : InModes {
  // Makes `levelId` the last level beaten and lets the gains run since `secondsOfGains` ago. The
  // start is rounded down to a whole second, so the gains are never younger than asked for.
  void standAt(int levelId, double secondsOfGains) {
    const double since = std::floor(serverTime() - secondsOfGains);
    change(R"({"data": {"IdleInfo": {"LevelId": )" + numText(levelId) + R"(, "GainInfo": {"GainTm": )" +
           numText(since) + "}}}}");
  }
  static const IdleInfo& info() { return *g_GameData->IdleInfo; }
};
}  // namespace

TEST_F(Idle, TheNextLevelFollowsFromTheLastAndThePlayersLevel) {
  // The type has a name because the loop below lists its rows in braces, and such a list needs
  // elements of a known type.
  struct Case {
    int beaten, playerLevel;
    IdleLevel next;
    int lastPassed;
  };
  // After 1003 comes 1004; after 1005, the end of chapter 1, comes 2001. At player level 10 that
  // one is still closed and he remains in chapter 1; at 15 it is open and he is in chapter 2.
  // After 30005 there is nothing more, and an unknown level such as 77001 counts the same.
  for (const auto& [beaten, playerLevel, next, lastPassed] : {Case{0, 1, {1001, 1}, 0},
                                                              {1003, 1, {1004, 1}, 0},
                                                              {1005, 10, {2001, 1, false}, 1},
                                                              {1005, 15, {2001, 2}, 1},
                                                              {30005, 80, {30005, 30, true, true}, 30},
                                                              {77001, 80, {30005, 30, true, true}, 30}}) {
    const IdleInfo state{.LevelId = beaten, .GainInfo = {}, .ChapterList = {}};
    const IdleProgress idle{state, playerLevel, 0};
    EXPECT_EQ(idle.current(), next) << beaten;
    EXPECT_EQ(idle.getFirstAwardState(lastPassed), ECommonState::YES) << beaten;
    EXPECT_EQ(idle.getFirstAwardState(lastPassed + 1), ECommonState::NO) << beaten;
  }

  const IdleInfo state{.LevelId = 1001, .GainInfo = {1000, {}}, .ChapterList = {}};
  // The gains began at 1000. At 1719 they are 719 seconds old and the chest is at stage 1; one
  // second later it is at 2. At 51'000 it would be 50'000 seconds, but the time ends at 43'200,
  // twelve hours. A clock before the start gives 0, not a negative time.
  for (const auto& [now, time, chest] : {std::tuple(0, 0, 1),
                                         {1719, 719, 1},
                                         {1720, 720, 2},
                                         {4600, 3600, 3},
                                         {15'400, 14'400, 4},
                                         {51'000, 43'200, 4}}) {
    const IdleProgress idle{state, 1, double(now)};
    EXPECT_EQ(std::pair(idle.gainTime(), idle.chestStage()), std::pair(double(time), chest)) << now;
  }
}

TEST_F(Idle, TheWorldTabShowsWhatIsOpenAndTheNextToOpen) {
  tap("tab2/button");
  EXPECT_TRUE(sees("btnBgz") && sees("btnTrialBoss") && sees("btnWorldBoss") && !sees("btnMirage") && !sees("lock"));

  change(R"({"data": {"ForceInfo": {"LevelId": 70001}}})");
  tap("tab2/button");
  EXPECT_TRUE(sees("btnPata") && !sees("btnPata/lock") && sees("btnTrial/lock"));
  EXPECT_FALSE(sees("btnElite") || sees("btnBgz") || sees("btnWorldBoss"));
  tap("btnTrial");
  EXPECT_TRUE(isShown("qnLockTipWnd"));
}

TEST_F(Idle, WavesComeInTurnAndLeaveNothingBehind) {
  tap("tab2/button");
  qnIdleSystem& scene = *g_GuajiSystem;
  ASSERT_EQ(scene.leftPlayer().size(), 5u);
  const Node& field = *scene.leftPlayer().front()->parent();
  std::vector<size_t> waves;
  size_t mostNodes = 0, mostCoins = 0;
  for (int gid = 0, step = 0; step < 600; ++step, wait(0.2)) {
    // A new id at the front of the right team means a new wave. exchange() returns the id of the
    // last step and keeps the present one; as it starts at 0, the first wave is counted too. The
    // 600 steps cover two minutes.
    if (std::exchange(gid, scene.rightPlayer().front()->gid) != scene.rightPlayer().front()->gid)
      waves.push_back(scene.rightPlayer().size());
    mostNodes = std::max(mostNodes, field.children().size());
    mostCoins = std::max(mostCoins, scene.batchGold().coinCount());
  }
  ASSERT_GT(waves.size(), 6u);
  waves.resize(6);
  EXPECT_EQ(waves, (std::vector<size_t>{2, 3, 5, 2, 3, 5}));
  // If beaten waves or old coins stayed behind, these peaks would grow with each wave.
  EXPECT_LT(mostNodes, 25u);
  EXPECT_TRUE(mostCoins >= 5 && mostCoins < 60) << mostCoins;

  // A new team comes in at the next visit, also while the last is still on its way or talking.
  driver.waitFor("a line", [&] { return scene.isTalking(); });
  // One hero leaves before each visit, five to four to three. The second visit comes right after
  // the first, while that team is still arriving, and must replace it without leaving anyone or
  // any speech behind.
  for (const int slot : {1, 3}) {
    g_Self->kFormation->slots[slot] = 0;
    g_Self->kFormation->save();
    wait(0.1);
    tap("tab2/button");
  }
  EXPECT_EQ(scene.leftPlayer().size(), 3u);
  EXPECT_FALSE(scene.isTalking());
  wait(11);
  EXPECT_TRUE(scene.isTalking() && scene.getCurrStateId() == IdleState::Fight);
}

TEST_F(Idle, TheStageCanBeRead) {
  tap("tab2/button");
  driver.waitFor("a line", [] { return g_GuajiSystem->isTalking(); });
  Node& field = *g_GuajiSystem->leftPlayer().front()->parent();
  // How far a hero's head may reach past the corner of the text.
  constexpr float kPlume = 20;
  const Node& words = control("nodeGold/idle_talk/paper");
  const Vec2 begin = words.worldOf({}), end = words.worldOf({words.size.w, 0});
  EXPECT_TRUE(begin.x >= 0 && end.x <= frameSize().w) << begin.x << " " << end.x;
  for (int frame = 0; frame < 200 && g_GuajiSystem->isTalking(); ++frame, driver.frame()) {
    ASSERT_EQ(words.worldOf({}), begin);  // whatever the speaker does
    for (const auto& hero : g_GuajiSystem->leftPlayer()) ASSERT_GT(begin.y, field.worldOf(hero->overHead()).y - kPlume);
  }
  // Brings sizes and places up to date before the bar is measured.
  field.settle();
  const auto isBar = [](const auto& part) { return dynamic_cast<ProgressBar*>(part.get()) != nullptr; };
  const auto bar = findIf(g_GuajiSystem->rightPlayer().front()->children(), isBar);
  ASSERT_TRUE(bar);
  EXPECT_GT((*bar)->size.w, 60);

  // For as long as this object lives the player is being guided, and the team must not talk into
  // it.
  const Guiding guide;
  wait(0.1);
  EXPECT_FALSE(g_GuajiSystem->isTalking());
}

TEST_F(Idle, BossGainsAndChapterByTouch) {
  enterMode("btnAwards", "qnIdleForceWnd");
  tap("btnAwards");
  EXPECT_EQ(toast(), text(10384));

  // With 1004 beaten, the next fight is for 1005, the last of its chapter. Winning it must bring
  // the new chapter's window and lead on to 2-1. The gains start now, so there is nothing to take
  // yet.
  standAt(1004, 0);
  tap("btnAwards");
  EXPECT_EQ(toast(), text(11594));
  tap("btnFight");
  // Touches are shut out while the change to the battle is under way, so a second one can't start
  // it again.
  EXPECT_FALSE(stage().isTouchEnabled());
  setUpAndFight();
  tap("btnNext");
  until("qnShowNewForceChapterWnd");
  play("until closed qnShowNewForceChapterWnd");
  EXPECT_EQ(read("place1/lbNumber"), "2-1");

  const long long diamonds = owned(EMoneyType::Diamond);
  ASSERT_TRUE(sees("btnFirstAward/point"));
  tap("btnFirstAward/button");
  wait(0.3);
  tap("btnClaim");
  wait(3);
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds + 100);
  EXPECT_FALSE(sees("btnClaim/point"));
  play("key back\nkey back");

  // Away for a day and more: twelve hours count, and whoever closes the window takes them along.
  passDays(1);
  const long long gold = owned(EMoneyType::Gold);
  execLink("idle");
  until("qnIdleAwardWnd");
  EXPECT_EQ(read("lbTime"), "12:00:00");
  wait(0.3);
  tap("btnClose");
  wait(0.2);
  // Twelve hours at 1000 each. Closing the window has taken them, so the chest is back at its
  // first stage.
  EXPECT_EQ(owned(EMoneyType::Gold), gold + 12 * 1000);
  EXPECT_EQ(g_Self->kIdleHandler->progress().chestStage(), 1);
  // Its coins fly when nothing hides them any more.
  EXPECT_LT(g_IdleSystem->batchGold().coinCount(), 60u);
  touchAt({8, 8});
  wait(0.2);
  EXPECT_GE(g_IdleSystem->batchGold().coinCount(), 100u);

  passDays(50 / kSecondsPerDay);
  showIdleAwardWnd();
  EXPECT_TRUE(control<Button>("btnGet").isGray()) << "the server gives nothing for less than a minute";
}

TEST_F(Idle, AFastGainCountsWhenTheChargeIsOverHoweverItEnds) {
  standAt(1002, 0);
  change(R"({"data": {"MoneyList": []}})");
  enterMode("btnAwards", "qnIdleForceWnd");
  tap("btnSweep");
  wait(0.3);
  // The gain isn't counted while qnSkipWnd runs, only once it is over and the award window has
  // come.
  tap("btnUse");  // free, for a player without a single diamond
  until("qnSkipWnd");
  EXPECT_EQ(std::pair(info().FastGain, owned(EMoneyType::Gold)), std::pair(0, 400LL));
  until("qnIdleFastAwardWnd");
  EXPECT_EQ(info().FastGain, 1);
  EXPECT_FALSE(isShown("qnSkipWnd"));
  // The second gain has a price, and without diamonds the touch leads to the shop.
  tap("btnGet");
  until("qnVipShopWnd");
  play("key back");

  change(R"({"give": [[1, 2, 100]]})");
  tap("btnGet");
  until("qnSkipWnd");
  // A charge that is cut short still counts: cancelling it makes the second gain, and hiding the
  // window beneath it the third.
  tap("btnCancel");
  EXPECT_TRUE(isShown("qnIdleFastAwardWnd"));
  tap("btnGet");
  until("qnSkipWnd");
  g_Windows.hide("qnIdleForceWnd");
  EXPECT_EQ(info().FastGain, 3);

  // An answer that finds no scene.
  g_Windows.findExistWin("qnIdleForceWnd")->freeDestroy();
  wait(0.1);
  EXPECT_EQ(g_IdleSystem, nullptr);
  tap("btnGet");
  wait(0.3);
  // The fourth gain is counted although there is no scene to show it. The three that had to be
  // paid for have taken 90 of the 100 diamonds.
  EXPECT_EQ(std::pair(info().FastGain, owned(EMoneyType::Diamond)), std::pair(4, 10LL));
  tap("btnGet");
  EXPECT_FALSE(isShown("qnIdleFastAwardWnd"));
}

TEST_F(Idle, TheChapterListHasWhatWaitsThenWhatComesThenWhatWasTakenLast) {
  json::array taken;
  // 25 chapters are marked as taken and 26 is beaten but not taken, so its award is the one that
  // waits and heads the list.
  for (int chapter = 1; chapter <= 25; ++chapter) taken.push_back(toJson(IdleChapterState{chapter, ECommonState::END}));
  change(R"({"data": {"IdleInfo": {"LevelId": 26005, "ChapterList": )" + toText(taken) + "}}}");
  showFirstAwardWnd();
  wait(0.3);
  EXPECT_EQ(read("lbChapter"), text(10155, 26));
  // The taken ones are at the far end, so the list is dragged twice to reach them.
  play("drag list 0 700\nwait 1\ndrag list 0 700\nwait 1");
  EXPECT_TRUE(sees("=" + text(10155, 25)) && sees("=" + text(10155, 22)));
}

TEST_F(Idle, ALockedChapterAndAnUnknownLevelLeaveTheWindowWhole) {
  // 29005 ends chapter 29, and the next one needs player level 80. The window names that level and
  // offers no fight.
  standAt(29005, 0);
  showIdleForceWnd();
  tap("btnGoto");
  EXPECT_EQ(toast(), text(10387, 80));
  EXPECT_FALSE(sees("btnFight"));

  // As in the table of levels above, an unknown level counts as all beaten: the window stays at
  // 30-5, and btnFight gives only a toast.
  standAt(77001, 0);
  showIdleForceWnd();
  tap("btnFight");
  EXPECT_EQ(toast(), text(11559));
  EXPECT_EQ(read("place5/lbNumber"), "30-5");
}
