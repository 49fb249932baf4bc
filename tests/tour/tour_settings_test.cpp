// The settings in the game, and the popups around them.
#include "gamebase/native.h"
#include "gamelogic/settings/screens.h"
#include "tour.h"

TEST_F(Tour, Settings) {
  // The three services get an address before any window opens.
  g_Services.communityUrl = g_Services.previewUrl = g_Services.feedbackUrl = "https://example.org/";
  // Items, head frames, styles and the peerage are given first, so the stops below have something
  // to pick; item 3000004 is the one that qnActiveWnd opens.
  change(R"({"give": [[2, 3000004, 1], [2, 4000005, 1]],
             "data": {"HeadFrameList": [1, 2], "PlayerStyleList": [2014], "PeerageInfo": {"BaseInfo": {"PeerageId": 2}}}})");
  // Opens the settings at a tab and, after a short wait, plays a script; an empty one leaves the
  // tab as it opened.
  const auto tab = [this](int number, const std::string& script = {}) {
    return [=, this] {
      showSetWnd(number);
      wait(0.1);
      play(script);
    };
  };
  const How languages{.excused = {"中文"}};
  g_IOSTSCheck = true;
  visit({{"qnSetWnd", tab(ESetTab::Info)},
         {"qnSetWnd heads", tab(ESetTab::Head, "tap btnLook#3")},
         {"qnSetWnd frames", tab(ESetTab::HeadFrame, "tap btnLook#4")},
         {"qnSetWnd champion", tab(ESetTab::HeadFrame, "tap btnLook#14")},
         {"qnSetWnd sound", tab(ESetTab::Music), languages},
         {"qnPlayerStyleWnd", tab(ESetTab::Info, "tap btnStyle\nwait 0.1\ntap btnLook#2")},
         {"qnActiveWnd", [] { showActiveWnd(3000004); }},
         {"qnChangeNameWnd", [] { showChangeNameWnd(); }},
         {"qnChangeTextWnd", [] { showChangeTextWnd("Vanguard", kIgnored); }},
         {"qnPreviewWnd", [] { showPreviewWnd(); }},
         {"qnAppCommment", [] { showAppCommentWnd(); }}});
  // The flag is global, so it is put back for the tests that follow.
  g_IOSTSCheck = false;
}
