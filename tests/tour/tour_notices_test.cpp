/*
 * Visits the notices and popups that come from outside play: banners, account awards and deletion,
 * updates, permissions and language. Two of the stops first put stored values into the state that
 * their window reads.
 */
#include "engine/settings.h"
#include "gamebase/native.h"
#include "gamebase/text.h"
#include "gamecore/events/operate_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/notices/screens.h"
#include "tour.h"

TEST_F(Tour, Notices) {
  const auto denied = [](const char* answer) {
    // The answer is set once the popup is already open; the two stops differ only in the number
    // after "deny|".
    return [answer] {
      showLimmitPopWnd();
      setStringValueByKey("permmision_ret", answer);
    };
  };
  // It comes once a day, and is looked at in each language.
  const auto greet = [] {
    // Empties the stored greeting of each banner, so it can come again. For player 7 and table id
    // 12 the key is "7_Greeting_12".
    for (const SubjectRow& banner : subjectTable->list)
      setConfigValue(numText(g_Self->getPlayerId()) + "_Greeting_" + numText(banner.stringTableId), "");
    showSubjectWnd();
  };
  visit({{"qnSubjectWnd", greet},
         {"qnAcccountAwardWnd", showAccountAwardWnd},
         {"qnAccountDelWnd", showAccountDelWnd},
         {"mxAppUpdateTip", showAppUpdateWnd},
         {"mxLimmitPopWnd", showLimmitPopWnd},
         {"mxLimmitPopWnd again", denied("deny|1"), {.seconds = 1.2}},
         {"mxLimmitPopWnd settings", denied("deny|0"), {.seconds = 1.2}},
         {"mxTalkWnd", [] { startTalk({text(12990)}); }},
         {"qnSetLanguageTestWnd", showSetLanguageTestWnd}});
}
