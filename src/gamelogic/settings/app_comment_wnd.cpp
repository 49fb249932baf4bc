// Asks a player who has just been lucky to rate the game in his store. The device counts his answers.
#include "engine/number_text.h"
#include "engine/settings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/services.h"
#include "gamelogic/common/web_link.h"
#include "gamelogic/login/channel_sdk.h"
#include "gamelogic/settings/screens.h"

namespace {
constexpr std::string_view CONFIG_KEY_FIRST_APPCOMMENT = "first_appcomment";
}  // namespace

class qnAppCommment : public Wnd<qnAppCommment> {
 public:
  static constexpr WndTraits traits{
      .layout = "appcomment", .keep = ERetainLevel::Lv2, .back = false, .popIn = true, .stays = true};

  qnAppCommment() {
    answer("btnComment", [] { g_ChannelSdk->appReview(); });
    answer("btnAdvice", [] { LinkToURL(g_Services.feedbackUrl); }).visible = !g_Services.feedbackUrl.empty();
    answer("btnClose", [] {});
  }

 private:
  Button& answer(std::string_view control, void (*act)()) {
    return button(control, [this, act] {
      act();
      setConfigValue(CONFIG_KEY_FIRST_APPCOMMENT, toInt(getConfigValue(CONFIG_KEY_FIRST_APPCOMMENT)) + 1);
      hide();
    });
  }
};

void showAppCommentWnd() { openWnd<qnAppCommment>(); }
