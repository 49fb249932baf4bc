// The rules of features, and the button that cuts short what plays by itself.
#include <algorithm>

#include "engine/scroll_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/native.h"
#include "gamebase/services.h"
#include "gamebase/text.h"
#include "gamecore/main_scene.h"
#include "gamecore/rule_types.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/rules.h"
#include "gamelogic/common/web_link.h"
#include "gamelogic/login/login.h"
#include "gamelogic/main/screens.h"

class qnRuleCommonWnd : public Wnd<qnRuleCommonWnd> {
 public:
  static constexpr WndTraits traits{.layout = "rule_common", .keep = ERetainLevel::Lv2, .popIn = true};

  qnRuleCommonWnd() {
    button("btnPrivacy", [] { openPageInLanguage(g_Services.privacyUrl); });
    button("btnTerms", [] { openPageInLanguage(g_Services.termsUrl); });
  }

  void refresh(const std::string& rules, bool withLinks) {
    at("links").visible = withLinks;
    showRules(rules_, withStorePrices(g_Login->channel, rules));
    // The popup is as high as its text, as far as the screen allows.
    constexpr float least = 120, most = 860;
    // A text 90 high gets 120, one of 500 gets 500, and one of 2000 gets 860 and has to be
    // scrolled. The rules must be filled in before this, since their wanted height is asked for
    // here.
    view_.place().height = std::clamp(rules_.wantedSize(view_.place().width).h, least, most);
    view_.place().changed();
    settle();
    // The same window serves one text after another, and a new one would otherwise open where the
    // last was left.
    view_.scrollToStart();
  }

 private:
  ScrollView& view_ = at<ScrollView>("view");
  Node& rules_ = at("rules");
};

class qnRuleGemWnd : public Wnd<qnRuleGemWnd> {
 public:
  static constexpr WndTraits traits{.layout = "rule_gem", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh() {
    for (const auto& example : at("examples").children()) example->at<Label>("lbCaption").setText(text(11656));
    showRules(at("rules"), text(11707));
  }
};

class qnSkipWnd : public Wnd<qnSkipWnd> {
 public:
  static constexpr WndTraits traits{.layout = "skip"};

  qnSkipWnd() {
    button("btnCancel", [this] {
      // The call runs on a copy, because skip may lead to a refresh that replaces callBack_ while
      // the old function is still running. With an empty function the window just closes.
      if (const auto skip = callBack_) skip();
      hide();
    });
  }

  void refresh(std::function<void()> skip) { callBack_ = std::move(skip); }

 private:
  std::function<void()> callBack_;
};

// One store wants its subscribers to be shown the terms.
void showRuleWnd(RuleType page) {
  // The links need both the subscription page and iOS; on other platforms the same text comes
  // without them, as texts from showRuleStringWnd do everywhere.
  openWnd<qnRuleCommonWnd>(text(page), page == RuleType_Subscribe && getTargetPlatform() == TARGET_PLATFORM_IOS);
}
void showRuleStringWnd(const std::string& rules) { openWnd<qnRuleCommonWnd>(rules, false); }
void showRuleGemWnd() { openWnd<qnRuleGemWnd>(); }
void showSkipWnd(std::function<void()> skip) { openWnd<qnSkipWnd>(std::move(skip)); }
void hideSkipWnd() { hideWnd<qnSkipWnd>(); }
