// The backgrounds that the login screen can have.
#include <algorithm>

#include "engine/settings.h"
#include "gamebase/base_wnd.h"
#include "gamecore/combat_scene.h"
#include "gamelogic/login/login_scene.h"

namespace {
constexpr int styles[] = {125, 140, 141};  // scenes

std::string seenKey(int style) { return "newtag_style" + numText(style); }
}  // namespace

// Shows each background as a small live scene. A tap on a card only moves the mark; the login
// window changes when btnUse is pressed.
class qnLoginStyleWnd : public Wnd<qnLoginStyleWnd> {
 public:
  static constexpr WndTraits traits{.layout = "loginstyle", .keep = ERetainLevel::Lv2, .popIn = true};

  qnLoginStyleWnd() {
    settle();  // the frames get their sizes
    // The layout counts its cards from 1, but the tag is the scene: "style2" gets tag 140, and
    // refresh and onStyleSel find it by that.
    for (int place = 1; const int style : styles) {
      Button& card = button("style" + numText(place++), [this, style] { onStyleSel(style); });
      card.tag = style;
      Node& frame = card.at("nodeScene");
      mxCombatScene& scene = mxCombatScene::create(frame);
      scene.load(style);
      scene.position = {frame.size.w / 2, frame.size.h / 2};
      // Fitted by width alone: a scene 1200 wide in a frame of 300 is scaled by 0.25 both ways.
      scene.scale = Vec2{1, 1} * (frame.size.w / scene.size.w);
    }
    button("btnUse", [this] {
      g_LoginScene->setLoginStyle(styleId_);
      hide();
    });
  }

  void refresh(int inUse) {
    for (const int style : styles) {
      // Every style counts as seen once the window is filled, whichever is chosen. A style added
      // to the list later has no key yet and brings the tag back.
      setConfigValue(seenKey(style), 1);
      findTag(style)->at("inUse").visible = style == inUse;
    }
    onStyleSel(inUse);
  }

 private:
  void onStyleSel(int chosen) {
    styleId_ = chosen;
    for (const int style : styles) findTag(style)->at("pick").visible = style == chosen;
  }

  int styleId_ = -1;
};

void mxLoginScene::showSetStyleWnd(int styleId) { openWnd<qnLoginStyleWnd>(styleId); }

bool mxLoginScene::hasNewStyle() const {
  return std::ranges::any_of(styles, [](int style) { return getConfigValue(seenKey(style)).empty(); });
}
