/*
 * Checks the notices that come up by themselves or on a condition: a celebration, banners,
 * permissions, the update tip, talks and the translators' tool. Each test sets what its notice
 * depends on, such as the server's clock, a stored answer, the app's version or the time scale,
 * then shows it and looks at what it offers and what it leaves behind.
 */
#include "gamebase/native.h"
#include "gamebase/text.h"
#include "gamecore/events/operate_tables.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/login/login.h"
#include "gamelogic/notices/screens.h"
#include "in_game.h"

using Notices = InGame;

TEST_F(Notices, ACelebrationLightsNoButtonBeforeItAnswers) {
  enter(kVeteran);
  showVipLevelUpWnd();
  // Stops in the first frame that shows the button, and after 200 frames at the latest. From then
  // on touch may lag behind by no more than 0.2 seconds.
  for (int frames = 0; frames < 200 && !sees("btnConfirm"); ++frames) driver.frame();
  EXPECT_TRUE(sees("nodeAward"));
  wait(0.2);
  EXPECT_TRUE(stage().isTouchEnabled());
  press("btnConfirm");
  EXPECT_EQ(top(), "qnVipShopWnd");
}

TEST_F(Notices, BannersShowInTheirTimeByTheServersClock) {
  enter(kVeteran);
  g_GameEnv.TimeZone = 8;
  const auto banner = [](const char* picture, const char* from, const char* to, int lastServer, int text) {
    return toJson(SubjectRow{picture, from, to, 0, lastServer, text});
  };
  constexpr auto picture = "image/qn_subject/subject1.png", now = "2024-05-02 04:00:00", later = "2025";
  // The clock stands at 04:00 on the second of May in zone 8, exactly at "now". The first banner
  // ends at that moment and is out, the second admits servers up to 0 only, the third begins at
  // that moment and is shown, the fourth has no picture, and the fifth would fit but comes after
  // one that does.
  subjectTable.read(
      Json{{"list", json::array{banner(picture, "2024", now, 9999, 10213), banner(picture, "2024", later, 0, 10218),
                                banner(picture, now, later, 9999, 10598), banner("", "2024", later, 9999, 11617),
                                banner(picture, "2024", later, 9999, 11649)}}});
  g_Self->kTimeHandler->setServerTime(1'714'593'600);  // 20:00 on the first of May, in Greenwich
  showSubjectWnd();
  EXPECT_EQ(read("lbSubject"), text(10598));
  wait(0.5);
  tap("btnKnow");
  EXPECT_FALSE(isShown("qnSubjectWnd")) << "the fifth never shows";
  showSubjectWnd();
  EXPECT_FALSE(isShown("qnSubjectWnd")) << "once a day";
}

TEST_F(Notices, ThePhonesAnswerAboutPermissionsIsTakenOnce) {
  enter();
  showLimmitPopWnd();
  for (const auto& [answer, button] :
       {std::pair{"deny|1", "btnRequest"}, {"deny|0", "btnSetting"}, {"perhaps", "btnSetting"}}) {
    // Only "deny|1" lets him be asked again; the other two, even the unknown word, lead to the
    // settings.
    setStringValueByKey("permmision_ret", answer);
    wait(1.1);
    EXPECT_TRUE(sees(button)) << answer;
    EXPECT_FALSE(sees("btnConfirm"));
    // The answer is wiped once read, or the next look would take it again.
    EXPECT_EQ(getStringValueByKey("permmision_ret"), "");
  }
}

TEST_F(Notices, OnlyAnOldAppIsAskedToUpdate) {
  enter();
  // A version without a dot does not count as old, though 12 is less than 154.9.
  for (const auto& [version, isOld] : {std::pair{"155.1", false}, {"12", false}, {"154.9", true}}) {
    g_Login->resVersion = version;
    EXPECT_EQ(bNeedUpdateApp(), isOld) << version;
    EXPECT_EQ(isShown("mxAppUpdateTip"), isOld);
  }
  tap("btnYellow");
  EXPECT_FALSE(isShown("mxAppUpdateTip"));
}

TEST_F(Notices, ATalkRunsAtItsOwnPaceLineByLine) {
  enter();
  // He plays at double speed. The talk must run at 1 and give the 2 back when its last line is
  // touched away.
  g_GameStateMachine->setTimeScale(2);
  startTalk({"one", "two"});
  EXPECT_EQ(g_GameStateMachine->getTimeScale(), 1);
  tap("btnTouch");
  EXPECT_EQ(read("lbDesc"), "two");
  tap("btnTouch");
  EXPECT_FALSE(isShown("mxTalkWnd"));
  EXPECT_EQ(g_GameStateMachine->getTimeScale(), 2);
}

TEST_F(Notices, TheTranslatorsToolFindsNoMisfitAndSavesNoLanguage) {
  enter();
  const std::string chosen = getConfigValue("gamelanguage");
  showSetLanguageTestWnd();
  log.lines.clear();
  tap("language11");
  EXPECT_EQ(g_eLanguage, ELanguageType::fr);
  // The tool switches the language for this run only; the player's stored choice must survive it.
  EXPECT_EQ(getConfigValue("gamelanguage"), chosen);
  EXPECT_EQ(std::ranges::count_if(log.lines, [](const auto& line) { return line.find("OKOKOKOKOK") != line.npos; }), 8);
  EXPECT_THAT(log.lines, testing::Not(testing::Contains(testing::HasSubstr("wants more"))));
  // Each check starts with the language that is touched after it, and its closing line in the log
  // tells that it ran to the end.
  for (const auto& [check, end] : {std::pair{"check2", "key: OK"},
                                   {"check3", "errorCode UI: OK"},
                                   {"check4", "viptdesc UI: OK"},
                                   {"check5", "layout UI: OK"}}) {
    tap(check);
    tap("language3");
    EXPECT_TRUE(log.contains(end)) << end;
  }
}
