// A function that has opened, or is the next to, and the award that comes with it.
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/slots.h"
#include "gamebase/ui_animation.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/item.h"
#include "gamelogic/main/new_functions.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/messages/msg_comm.h"

class qnNewFuncWnd : public Wnd<qnNewFuncWnd> {
 public:
  static constexpr WndTraits traits{.layout = "newfunc", .keep = ERetainLevel::Lv2};

  qnNewFuncWnd() {
    registerEvent(Event_GS_Func_UnlockAward_Ack, [this] { onUnlockAwardAck(); });
  }

  void refresh(const FunctionRow& func, bool isAutoShow) {
    if (isAutoShow) stage().announce(Arrival::Unasked);
    // The address is kept, not a copy, so the row must live as long as the window uses it.
    func_ = &func;
    isAutoShow_ = isAutoShow;
    at<Label>("lbTitle").setText(text(isOpen() ? 11260 : 11261));
    at<Label>("lbName").setText("[" + func.name.str() + "]");
    at<Label>("lbDesc").setText(mxFunctionUnlockTable.getUnlockDesc(func.id));
    at<Sprite>("lock").swapPicture(isOpen() ? "kit/mark/unlock" : "kit/mark/lock");
    at("condition").visible = !isOpen();
    btnGet_.setTitle(isOpen() ? getLayoutTextTable("领取") : text(10442));
    fillSlots(at("awards"), func.awardList, [](Node& slot, const Award& award) {
      qnItem item(slot);
      item.refreshAward(award, {.name = true});
      item.setNeedTip(false);
    });
    playOpening();
  }

 private:
  // The parts follow one another: the titles at 0.33 s, the sound at 0.73, the award at 1.83, and
  // at 2.0 needSkip_ ends. Actions left from an earlier refresh are stopped first, or they would
  // bring in the new parts too soon.
  void playOpening() {
    stopActions();
    effect_.setAnimation("animation", false, 1);
    titles_.opacity = nodeAward_.opacity = 0;
    needSkip_ = true;
    run(sequence({delay(1 / 3.f), call([this] { popUp(titles_); }),                             //
                  delay(0.4f), call([] { g_Audio.playSound(AudioDefine::UI_EQUIP_UPGRADE); }),  //
                  delay(1.1f), call([this] { popUp(nodeAward_); }),                             //
                  delay(1 / 6.f), call([this] { needSkip_ = false; })}));
  }
  static void popUp(Node& node) {
    node.opacity = 1;
    setScaleAnim(node);
  }

  void skipOpening() {
    // This also drops the pending step that would clear needSkip_, so the flag is cleared by hand
    // below.
    stopActions();
    effect_.setTimeScale(1000);
    titles_.opacity = nodeAward_.opacity = 1;
    needSkip_ = false;
  }

  void onGet() {
    // While the opening plays, a tap does no more than end it. After that an award already taken
    // is struck off the waiting list, an open function sends its request and the window stays
    // until the answer, and a locked one just closes.
    if (needSkip_) return skipOpening();
    if (g_Self->isFuncAwardGetted(func_->id))
      g_NewFunctions.popHomeFunShow(*func_);
    else if (isOpen())
      return GS_Func_UnlockAward_Req(func_->id);
    hide();
  }

  // From the list one award leads to the next.
  void onUnlockAwardAck() {
    // The event is registered for the life of the window, so an answer can also arrive while it is
    // hidden.
    if (!isShow()) return;
    if (isAutoShow_) g_NewFunctions.popHomeFunShow(*func_);
    // For a function that came up by itself next stays null and the window closes; the others that
    // wait are left to NewFunctions::update.
    const FunctionRow* const next = isAutoShow_ ? nullptr : mxFunctionUnlockTable.getNextFunction();
    if (!next) return hide();
    after(0.5f, [this, next] { refresh(*next, false); });
  }

  void onBackspace() override {
    // The award isn't taken, so a waiting function stays in the list. Without putOff, update would
    // bring it up again as soon as the player is back at home.
    hide();
    g_NewFunctions.putOff();
  }
  void onHide() override { stopActions(); }
  bool isOpen() const { return !mxFunHelper.isLockNoTip(func_->id); }

  const FunctionRow* func_ = nullptr;
  bool isAutoShow_ = false, needSkip_ = false;
  mxUIAnimation& effect_ = at<mxUIAnimation>("effect");
  Node &titles_ = at("titles"), &nodeAward_ = at("nodeAward");
  Button& btnGet_ = button("btnGet", [this] { onGet(); });
};

void showNewFuncWnd(const FunctionRow* func, bool isAutoShow) {
  if (func && func->showTime != EFunShowTime::NoTip && !g_Self->isFuncAwardGetted(func->id))
    openWnd<qnNewFuncWnd>(*func, isAutoShow);
}
