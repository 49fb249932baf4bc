// A talk between a won battle and its report. No battle has lines so far: it ends in the frame in which it begins.
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/game_state_machine.h"
#include "gamecore/combat_system.h"
#include "gamecore/main_scene.h"
#include "gamelogic/notices/screens.h"

class mxTalkWnd : public Wnd<mxTalkWnd> {
 public:
  static constexpr WndTraits traits{.layout = "talk"};

  mxTalkWnd() {
    button("btnTouch", [this] { goTo(curStep_ + 1); }).soundTag = SOUNDTAG_GUIDE;
  }

  void refresh(std::vector<std::string> lines) {
    talkData_ = std::move(lines);
    // With no lines, step 0 is already past the end and the talk finishes at once.
    goTo(0);
  }
  // The back key skips all remaining lines but still reports the end of the talk to the battle.
  void onBackspace() override { popupCombatWnd(); }

 private:
  void onShow() override {
    // The battle may run at another speed. The talk is shown at 1, and onHide() puts the saved
    // value back.
    lastTimeScale_ = g_GameStateMachine->getTimeScale();
    g_GameStateMachine->setTimeScale(1);
  }
  void onHide() override { g_GameStateMachine->setTimeScale(lastTimeScale_); }

  void goTo(size_t step) {
    curStep_ = step;
    // With two lines, steps 0 and 1 show text and step 2 ends the talk.
    step < talkData_.size() ? at<Label>("lbDesc").setText(talkData_[step]) : popupCombatWnd();
  }
  void popupCombatWnd() {
    hide();
    if (g_CombatSystem) g_CombatSystem->talkOver();
  }

  std::vector<std::string> talkData_;
  size_t curStep_ = 0;
  float lastTimeScale_ = 1;
};

void startTalk(std::vector<std::string> lines) { openWnd<mxTalkWnd>(std::move(lines)); }
void finishTalk() { startTalk(); }
