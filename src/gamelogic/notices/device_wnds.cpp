// What the app needs of the phone: a newer version of itself, and permissions.
#include "gamebase/base_wnd.h"
#include "gamebase/native.h"
#include "gamebase/text.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/channel_sdk.h"
#include "gamelogic/login/login.h"
#include "gamelogic/notices/screens.h"

class mxAppUpdateTip : public Wnd<mxAppUpdateTip> {
 public:
  static constexpr WndTraits traits{.layout = "appupdate", .popIn = true, .stays = true};

  mxAppUpdateTip() {
    button("btnRed", [this] { hide(); });
    button("btnYellow", [this] {
      hide();
      g_ChannelSdk->openStorePage();
    });
  }
  void refresh() { at<Label>("lbText").setText(text(11282)); }
};

class mxLimmitPopWnd : public Wnd<mxLimmitPopWnd> {
 public:
  static constexpr WndTraits traits{.layout = "limmitpop", .back = false};

  mxLimmitPopWnd() {
    button("btnConfirm", [this] {
      g_ChannelSdk->gameOption("req_permmisions");
      // On a phone the window stays open until onSecond() finds the answer. Elsewhere it closes
      // right after the request.
      if (!isPhone()) hide();
    });
    button("btnRequest", [] { g_ChannelSdk->gameOption("req_permmisions"); });
    button("btnSetting", [] { g_ChannelSdk->gameOption("gotoappsetting"); });
    // Two layers have a button of the same name, so each is addressed by its path.
    for (const char* quit : {"askAgain/btnQuit", "settings/btnQuit"}) button(quit, exitGame);
  }

  // The phone's answer: "agree", or "deny|1" when it may be asked again, else "deny|0".
  void onSecond() override {
    const std::string answer = getStringValueByKey("permmision_ret");
    // Deleted as soon as it is read, so one answer is handled once and a later refusal can be
    // noticed as a new one.
    delStringValueByKey("permmision_ret");
    if (answer == "agree") {
      hide();
      onSdkLogin();
    } else if (answer.starts_with("deny|")) {
      // "deny|1" leads to askAgain, and whatever else follows "deny|" leads to settings. An empty
      // answer matches neither branch and leaves the current layer as it is.
      showOnly(answer == "deny|1" ? "askAgain" : "settings");
    }
  }

 private:
  // Each showing starts from the request, whichever layer the last one ended on.
  void onShow() override { showOnly("request"); }
  void showOnly(std::string_view shown) {
    for (const char* layer : {"request", "askAgain", "settings"}) at(layer).visible = layer == shown;
  }
};

void showAppUpdateWnd() { openWnd<mxAppUpdateTip>(); }
void showLimmitPopWnd() { openWnd<mxLimmitPopWnd>(); }

bool bNeedUpdateApp() {
  const std::string& version = g_Login->resVersion;
  const size_t dot = version.find('.');
  // Only the number before the first dot counts: "154.9" gives 154 and is old, "155.0" is not. A
  // version without a dot, such as an empty one, never counts as old.
  const bool isOld = dot != version.npos && toInt(version.substr(0, dot)) < 155;
  if (isOld) showAppUpdateWnd();
  return isOld;
}
