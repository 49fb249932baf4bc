/*
 * Checks the campaign's globe, chapter banner, stage list, sweeps and target awards by touch. Each
 * test enters with a chosen stage passed and a chosen level, which together decide what is open,
 * and then reads labels, toasts and the requests that went out. Stage ids join chapter and stage,
 * as 20005 does for the label 2-5.
 */
#include "engine/progress_bar.h"
#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/main/screens.h"
#include "in_game.h"

namespace {
class CampaignWindows : public InGame {
 protected:
  void enterAt(int passed, int level, const std::string& more = {}) {
    enter();
    // The extra text lands inside "data" right behind the RoleBaseInfo object, so it has to begin
    // with a comma; left empty, it adds nothing.
    change(R"({"passed": )" + numText(passed) + R"(, "data": {"RoleBaseInfo": {"Level": )" + numText(level) + "}" +
           more + "}}");
    showMain(EMainTab::Force);
    wait(0.1);
  }
  static bool shows(int chapter) { return read("lbChapter") == text(10172, getNumberBig(chapter)); }
  static int askedFor(const Json& request, std::string_view field) { return fromJson<int>(at(request, field)); }
  static bool toasts(const std::string& toast) { return textOf(stage().overlay()).find(toast) != std::string::npos; }
};
}  // namespace

TEST_F(CampaignWindows, TheGlobeTurnsOnlyToChaptersThatThePlayerHasReached) {
  enterAt(40002, 4);
  EXPECT_TRUE(shows(4));
  // Chapter 5 is not reached with 40002 passed, so neither the drag nor the cell may turn the
  // globe away from 4; the cell answers with a toast.
  play("drag marker4 300 0\nwait 0.3");
  EXPECT_TRUE(shows(4));
  tap("btnCell#5");
  EXPECT_TRUE(toasts(text(10156, 5)));

  // A chest that is ready is taken where it stands.
  tap("marker3/chest");
  wait(0.2);
  EXPECT_EQ(askedFor(sent("GS_Force_StarAward_Req"), "ForceId"), 3);
  EXPECT_TRUE(shows(4));
  closeAllBut("qnMainWnd");

  tap("btnCell#2");
  wait(1.5);
  // The turn to chapter 2 keeps the stage blocked for more than 1.5 seconds, and it must be free
  // again by 2.1.
  EXPECT_FALSE(stage().isTouchEnabled());
  wait(0.6);
  EXPECT_TRUE(shows(2));
  EXPECT_TRUE(stage().isTouchEnabled());
}

TEST_F(CampaignWindows, ANewChapterIsAnnouncedOnceAndTheGlobeGoesThere) {
  enterAt(50005, 5);
  change(R"({"passed": 50006})");
  // Chapter 5 is set as the last one known, so that passing 50006 makes chapter 6 the news when
  // the event arrives.
  g_Self->kForceHandler->lastChapterId = 5;
  g_GameEventMgr.sendEvent(Event_BalanceOver_Win);
  EXPECT_TRUE(isShown("qnShowNewForceChapterWnd"));
  play("until closed qnShowNewForceChapterWnd\nwait 1.2");
  EXPECT_TRUE(shows(6));
  showMain(EMainTab::Force);
  EXPECT_FALSE(isShown("qnShowNewForceChapterWnd"));

  // The seventh asks for level 10: the globe stays at the sixth.
  change(R"({"passed": 60009})");
  showMain(EMainTab::Force);
  play("until closed qnShowNewForceChapterWnd\nwait 1.2");
  EXPECT_TRUE(shows(6));
}

TEST_F(CampaignWindows, WhoAsksForAChaptersBannerGoesOnExactlyOnce) {
  enterAt(20004, 10);
  std::vector<int> wentOn;
  const auto announce = [&](int chapter) {
    showNewForceChapterWnd(chapter, [&wentOn, chapter] { wentOn.push_back(chapter); });
  };
  announce(1);  // has none
  EXPECT_FALSE(isShown("qnShowNewForceChapterWnd"));
  announce(2);  // gives way to the next
  announce(3);
  // Chapter 1 goes on at once, and the banner of 2 does so when 3 replaces it; 3 is still open and
  // must not be in the list yet.
  EXPECT_EQ(wentOn, (std::vector{1, 2}));
  g_Windows.clickBackSDK();
  announce(4);
  play("until closed qnShowNewForceChapterWnd\nwait 2");
  announce(1);
  EXPECT_EQ(wentOn, (std::vector{1, 2, 3, 4, 1}));
}

TEST_F(CampaignWindows, StagesAreChosenFoughtAndSwept) {
  enterAt(20004, 10);
  tap("btnChapter");
  EXPECT_EQ(read("lbLevel"), "2-5");
  for (const char* place : {"place4", "place6"}) tap(place);  // a plain stage that is won, and one that is to come
  EXPECT_EQ(read("lbLevel"), "2-5");
  tap("place3");
  tap("btnFight");
  EXPECT_FALSE(stage().isTouchEnabled());
  until("qnLevelWnd");
  EXPECT_FALSE(hasSent("GS_Force_FightPreview_Req"));

  // Ten sweeps at 4 each take 40 of the 54 and leave 14. That is too little for another ten, so
  // btnTen may send nothing.
  change(R"({"data": {"MoneyList": [{"Id": 4, "Count": 54}]}})");
  tap("btnBatchSweep");
  until("qnForceSweepWnd");
  wait(2.3);
  EXPECT_FALSE(control("btnOnce").touchable);
  wait(0.3);
  EXPECT_TRUE(sees("sweep10/award3"));
  EXPECT_EQ(read("priceOnce/needed"), "/4");
  // The first ten sweeps have left requests in the log; without clearing it the check below would
  // find those.
  log.lines.clear();
  tap("btnTen");
  EXPECT_FALSE(hasSent("GS_Force_SaoDang_Req"));
  showLevelWnd(20006);
  EXPECT_FALSE(sees("btnSweep")) << "without its three stars";
}

TEST_F(CampaignWindows, ThePreviewOfASpecialStageOpensTheTeamWithoutItsWindow) {
  enterAt(10002, 3);
  g_SendRequest("GS_Force_FightPreview_Req", json::object{{"LevelId", 10003}});
  until("qnEmbattleWnd");
}

TEST_F(CampaignWindows, TargetsAreTakenInOrder) {
  enterAt(90006, 20);
  play("until closed qnShowNewForceChapterWnd");
  tap("btnAward");
  wait(0.3);
  EXPECT_FLOAT_EQ(control<ProgressBar>("barPerfect").percentage(), 72);
  // The second target is refused while the first is still to be taken: a toast comes, and no
  // request leaves the client.
  tap("target2");
  EXPECT_TRUE(toasts(text(11614)));
  EXPECT_FALSE(hasSent("GS_Force_TargetAward_Req"));
  tap("target1");
  wait(0.2);
  EXPECT_EQ(g_GameData->ForceInfo->ForceTarget.TargetAward, 4);
}

TEST_F(CampaignWindows, TheEndOfTheCampaignCountsAllItsStagesAndAnEmptyRecordNone) {
  enterAt(360009, 80);
  const mxForceHandler& force = *g_Self->kForceHandler;
  // Chapter 36 is the last, so no later chapter is there to show that its ninth stage is won; the
  // count must still be nine.
  EXPECT_EQ(force.getPassLevelsByForceId(36), 9);
  EXPECT_TRUE(shows(36) && !sees("lbHint")) << "nothing is left to unlock";
  fakeState();
  // With an empty record the very first stage is not passed, and so the second cannot be fought.
  g_GameData.edit().ForceInfo.set({});
  EXPECT_FALSE(force.getForceCanFightSweep(10001).passed);
  EXPECT_FALSE(force.getForceCanFightSweep(10002).canFight);
}
