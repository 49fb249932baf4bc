/*
 * Gives the furnace's windows their shared opening step, and the timed fire after which a window
 * goes on with its work.
 */
#include "gamelogic/smelting/furnace.h"

#include "gamebase/audio_system.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"

void FurnaceWnd::introduce(ENewTagType tag, RuleType rules) {
  g_Self->kNewTagHandler->setStateValue(tag, NEWTAG_STATE_OPENED);
  button("btnHelp", [rules] { showRuleWnd(rules); });
}

void FurnaceWnd::blaze(float seconds, std::function<void()> then) {
  // A window that is not shown plays nothing, and `then` is dropped, not called later.
  if (!isShow()) return;
  g_Audio.playSound(AudioDefine::UI_NORMAL_UPGRADE);
  at<mxUIAnimation>("blaze").setAnimation("animation");
  stopActions();
  run(blocking(sequence({delay(seconds), call(std::move(then))})));
}
