// The two boxes that every feature uses to ask the player.
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/text.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/screens.h"

namespace {
using Handler = std::function<void()>;

// A button runs its handler, then the box closes; but what the handler itself asks in the same box stays.
template <class W>
class QuestionWnd : public Wnd<W> {
 protected:
  // Must be called at each filling of the box: the changed number is how answer notices a new
  // question.
  void ask() { ++questions_; }
  void answer(Handler& chosen) {
    const int question = questions_;
    // The member is emptied before the handler runs. A handler that asks again can then store a
    // new one in it without destroying the function that is still running. A null handler is
    // skipped and the box merely closes.
    if (const auto handler = std::exchange(chosen, nullptr)) handler();
    // If question 3 was answered and its handler asked again in this box, questions_ is now 4 and
    // the box stays open.
    if (question == questions_) this->hide();
  }

 private:
  int questions_ = 0;
};

// An empty title selects the text with the number `otherwise`.
std::string titleOr(const std::string& title, int otherwise) {
  return title.empty() ? getStringTable(otherwise) : title;
}
}  // namespace

class qnMessageBoxWnd : public QuestionWnd<qnMessageBoxWnd> {
 public:
  static constexpr WndTraits traits{.layout = "messagebox", .popIn = true, .stays = true};

  void refresh(const std::string& text, Handler confirm, const std::string& title) {
    ask();
    confirm_ = std::move(confirm);
    lbText_.setText(text);
    btnOk_.setTitle(titleOr(title, 10442));
  }

 private:
  // Drops the handler with whatever it captured when the box closes without an answer.
  void onHide() override { confirm_ = nullptr; }

  Handler confirm_;
  Label& lbText_ = at<Label>("lbText");
  Button& btnOk_ = button("btnOk", [this] { answer(confirm_); });
};

class qnMessageNewBoxWnd : public QuestionWnd<qnMessageNewBoxWnd> {
 public:
  static constexpr WndTraits traits{.layout = "messagenewbox", .popIn = true, .stays = true};

  void refresh(const std::string& text, const std::string& hint, Handler yellow, const std::string& yellowTitle,
               Handler red, const std::string& redTitle) {
    // The sounds are chosen before the handlers are moved away below, since a moved-from handler
    // no longer tells whether there was one. A button without a handler sounds like a cancel.
    btnYellow_.soundTag = yellow ? SOUNDTAG_CLICK : SOUNDTAG_CANCEL;
    btnRed_.soundTag = red ? SOUNDTAG_CLICK : SOUNDTAG_CANCEL;
    fill(text, hint, std::move(yellow), titleOr(yellowTitle, 10442), std::move(red), titleOr(redTitle, 10443));
  }

  // Fills the same box with fixed texts and a hint on the next VIP level.
  void refreshUnDiamond(Handler yellow, Handler red) {
    constexpr int topVipLevel = 15;
    // Without a player the level counts as 0.
    const int vipLevel = g_Self ? g_Self->getVipLevel() : 0;
    const VipExpInfo& vip = *g_GameData->VipExpInfo;
    // With NextExp 500, VipExp 320 and level 4 the hint gets 180 and 5. At level 15 there is no
    // next one, so a fixed text takes its place.
    const std::string hint =
        vipLevel < topVipLevel ? text(10459, vip.NextExp - vip.VipExp, vipLevel + 1) : getStringTable(10456);
    fill(getStringTable(10444), hint, std::move(yellow), getStringTable(10457), std::move(red), getStringTable(10458));
  }

 private:
  // Both ways of filling end here, so ask() is counted once for each question and both handlers
  // are replaced together.
  void fill(const std::string& text, const std::string& hint, Handler yellow, const std::string& yellowTitle,
            Handler red, const std::string& redTitle) {
    ask();
    yellow_ = std::move(yellow);
    red_ = std::move(red);
    lbText_.setText(text);
    lbHint_.setText(hint);
    lbHint_.visible = !hint.empty();
    btnYellow_.setTitle(yellowTitle);
    btnRed_.setTitle(redTitle);
  }
  // Either answer closes the box for both, so the handler that wasn't chosen goes too.
  void onHide() override { yellow_ = red_ = nullptr; }

  Handler yellow_, red_;
  Label &lbText_ = at<Label>("lbText"), &lbHint_ = at<Label>("lbHint");
  Button& btnYellow_ = button("btnYellow", [this] { answer(yellow_); });
  Button& btnRed_ = button("btnRed", [this] { answer(red_); });
};

mxBaseWnd& showMessageBoxWnd(const std::string& text, Handler confirm, const std::string& title) {
  return openWnd<qnMessageBoxWnd>(text, std::move(confirm), title);
}
mxBaseWnd& showMessageNewBoxWnd(const std::string& text, const std::string& hint, Handler yellow,
                                const std::string& yellowTitle, Handler red, const std::string& redTitle) {
  return openWnd<qnMessageNewBoxWnd>(text, hint, std::move(yellow), yellowTitle, std::move(red), redTitle);
}
void showUnDiamondBoxWnd(Handler yellow, Handler red) {
  // Opened without arguments, because this question is filled by its own method and not by
  // refresh.
  auto& box = showWnd<qnMessageNewBoxWnd>();
  box.refreshUnDiamond(std::move(yellow), std::move(red));
}
