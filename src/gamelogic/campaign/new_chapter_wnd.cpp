// The banner of a chapter that has just been reached.
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/ui_animation.h"
#include "gamelogic/campaign/parts.h"
#include "gamelogic/campaign/screens.h"

class qnShowNewForceChapterWnd : public Wnd<qnShowNewForceChapterWnd> {
 public:
  static constexpr WndTraits traits{.layout = "show_newchapter", .keep = ERetainLevel::Lv2};

  void refresh(int chapter, std::function<void()> then) {
    setHideCallback(std::move(then));
    at<Sprite>("picture").swapPicture(chapterPicture(chapter));
    at<Label>("lbTitle").setText(chapterTitle(chapter));
    at<Label>("lbName").setText(chapterName(chapter));
    auto& effect = at<mxUIAnimation>("effect");
    effect.refreshBone("effect/spine/ui_xinzhangjie1/ui_xinzhangjie1");
    effect.setAnimation("animation");
    effect.opacity = 1;
    g_Audio.playSound(AudioDefine::UI_NEWHERO);
    constexpr float frame = 1.f / 30;
    effect.stopActions();
    effect.run(sequence({delay(39 * frame), fadeTo(5 * frame, 0)}));  // together with the banner
    banner_.opacity = 0;
    banner_.stopActions();
    banner_.run(sequence({delay(5 * frame), fadeTo(10 * frame, 1), delay(24 * frame), fadeTo(5 * frame, 0),
                          delay(9 * frame), call([this] { hide(); })}));
  }

  // It goes by itself: what is announced together with it waits below.
  void onFrameUpdate(float) override {
    if (g_Windows.top() != this) show();
  }

 private:
  void onHide() override { banner_.stopActions(); }

  Node& banner_ = at("banner");
};

void showNewForceChapterWnd(int chapter, std::function<void()> then) {
  g_Windows.hide("qnShowNewForceChapterWnd");  // whoever waits for a banner that is still shown goes on first
  if (chapter > 1)
    openWnd<qnShowNewForceChapterWnd>(chapter, std::move(then));
  else if (then)
    then();
}
