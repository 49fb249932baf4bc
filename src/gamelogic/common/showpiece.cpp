/*
 * Shows a picture with a glow chosen by quality, and plays a flash with its sound on demand. The
 * floating starts once in the constructor, so changing the picture doesn't restart it.
 */
#include "gamelogic/common/showpiece.h"

#include <algorithm>

#include "gamebase/audio_system.h"
#include "gamebase/types.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"

Showpiece::Showpiece(Node& node) : node_(node) { mxUIEffect::createArrowMoveAction(node_.at("picture"), 8, 1.4f); }

void Showpiece::show(std::string_view picture, int quality) {
  constexpr const char* glows[] = {"gold", "green", "blue", "violet", "gold", "red", "orange", "violet"};
  node_.at<Sprite>("picture").swapPicture(picture);
  // Quality 3 takes glows[2], blue; 0 or less counts as 1. `EQuality::Max` must not exceed the
  // eight names above.
  const std::string glow = glows[std::clamp(quality, 1, int(EQuality::Max)) - 1];
  node_.at<Sprite>("glow").swapPicture("kit/fx/img/glow_" + glow);
}

void Showpiece::flash() {
  g_Audio.playSound(AudioDefine::UI_NORMAL_UPGRADE);
  node_.at<mxUIAnimation>("flash").setAnimation("animation");
}
