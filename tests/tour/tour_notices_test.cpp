#include "gamebase/native.h"
#include "gamebase/text.h"
#include "gamelogic/notices/screens.h"
#include "tour.h"

TEST_F(Tour, Notices) {
  const auto denied = [](const char* answer) {
    return [answer] {
      showLimmitPopWnd();
      setStringValueByKey("permmision_ret", answer);
    };
  };
  visit({{"qnSubjectWnd", showSubjectWnd},
         {"qnAcccountAwardWnd", showAccountAwardWnd},
         {"qnAccountDelWnd", showAccountDelWnd},
         {"mxAppUpdateTip", showAppUpdateWnd},
         {"mxLimmitPopWnd", showLimmitPopWnd},
         {"mxLimmitPopWnd again", denied("deny|1"), {.seconds = 1.2}},
         {"mxLimmitPopWnd settings", denied("deny|0"), {.seconds = 1.2}},
         {"mxTalkWnd", [] { startTalk({text(12990)}); }},
         {"qnSetLanguageTestWnd", showSetLanguageTestWnd}});
}
