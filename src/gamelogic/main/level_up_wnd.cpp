// The player has reached a new level: the stamina that comes with it, and what levels open.
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/player_levels.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/main/new_functions.h"

namespace {
// About 0.47 seconds, the time the exit animation gets before the window hides.
constexpr float kLeaving = 14 / 30.f;
}

class qnShowLevelUpWnd : public Wnd<qnShowLevelUpWnd> {
 public:
  static constexpr WndTraits traits{.layout = "show_celebrate", .popIn = true, .stays = true};

  void refresh() {
    const int level = g_Self->getLevel();
    at<Label>("lbCurLv").setText(numText(level));
    at<Label>("lbAwardCount").setText("+" + numText(mxPlayerUpgradeTable.getLevelAward(level)));
    const auto [last, next] = mxFunctionUnlockTable.getLastAndNextRecord();
    // Either row can be missing, so each half of the panel shows only with its own. A last row
    // with unlockVal 0 counts as none.
    const bool hasOpened = last && last->unlockVal > 0;  // not what was open from the start
    at("nodeLast").visible = hasOpened;
    if (hasOpened) at<Label>("lbLastName").setText(last->name);
    at("nodeNext").visible = next != nullptr;
    if (next) {
      at<Label>("lbNextName").setText(next->name);
      at<Label>("lbNextLevel").setText(text(10460, next->unlockVal));
    }

    // onFinish hid both at the last closing, and the window may be the same one.
    panel_.visible = btnTouch_.visible = true;
    effect_.refreshBone("animation/huodong/ui_shengji_dengji2/ui_shengji_dengji2");
    effect_.playAnimationOnce("enter", "loop");
    g_Audio.playSound(AudioDefine::UI_EQUIP_UPGRADE);
    g_NewFunctions.checkNewLevel();
  }

 private:
  void onShow() override { stage().announce(Arrival::Unasked); }
  // The panel and its button go at once, so a second tap cannot start the leaving again while the
  // effect plays out.
  void onFinish() {
    panel_.visible = btnTouch_.visible = false;
    effect_.setAnimation("exit");
    after(kLeaving, [this] {
      // Hides first, so that the check for new functions runs with this window out of the way.
      hide();
      g_NewFunctions.checkNewLevel();
    });
  }
  void onHide() override {
    stopActions();
    // refresh loads the animation again at each opening.
    effect_.free();
  }

  Node& panel_ = at("panel");
  mxUIAnimation& effect_ = at<mxUIAnimation>("effect");
  Button& btnTouch_ = button("btnTouchTest", [this] { onFinish(); });
};

void checkShowLevelUpWnd() { openWnd<qnShowLevelUpWnd>(); }
