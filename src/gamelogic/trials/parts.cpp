/*
 * Holds what the windows of the modes have in common: drawing a boss, the blow of a sweep, and the
 * checks that stand between the player and a fight. The drawing works on named children of the
 * node it is given, so a layout that uses it must have them. The checks read the player's level
 * and diamonds at the moment of the call.
 */
#include "gamelogic/trials/parts.h"

#include "engine/label.h"
#include "gamebase/audio_system.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/modes/mode_attempts.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/unlock_steps.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/vip/screens.h"

void showBossFigure(mxUIAnimation& figure, int heroTid, float height) {
  // When this returns false, the animation that is running is left alone.
  if (figure.refreshHeroTemplateId(heroTid)) figure.setAnimation(ANIMATION_SEQUENCE_IDLE, true);
  const HeroAvatarRow* const avatar = mxHeroAvatarTable.getRecord(figure.getAvatarId());
  // At a height of 360, an offset of 450 gives a scale of 0.8. Offsets under 200 count as 200,
  // here 1.8, so a tiny one can't blow the figure up; without a row 300 is taken, which gives 1.2.
  // The minus below mirrors him.
  const float scale = height / float(avatar ? std::max(avatar->hudOffsetY, 200) : 300);
  figure.scale = {-scale, scale};
}

void showBossStage(Node& stage, int heroTid, const std::string& name) {
  showBossFigure(stage.at<mxUIAnimation>("figure"), heroTid, 360);
  stage.at<Label>("lbBoss").setText(name);
  mxHeroHelper::showHeroSkills(stage.at("skills"), heroTid, 0);
}

void strikeBoss(Node& stage, std::function<void()> then) {
  const auto flinch = [&stage] {
    stage.at<mxUIAnimation>("figure").playAnimationOnce(ANIMATION_SEQUENCE_BEHIT, ANIMATION_SEQUENCE_IDLE);
  };
  stage.at<mxUIAnimation>("strike").setAnimation("animation");
  g_Audio.playSound("audio/sound/dw_attack_lxh_rx.mp3");
  // `then` comes after 1/6 + 1/2 + 1/6 of a second, and he flinches twice before it.
  stage.run(blocking(
      sequence({delay(1.f / 6), call(flinch), delay(0.5f), call(flinch), delay(1.f / 6), call(std::move(then))})));
}

std::string whyCapped(const UnlockSteps& steps, int floorOrLevel, int opensAt) {
  if (steps.allows(floorOrLevel, g_Self->getLevel())) return {};
  const UnlockStepRow* const next = steps.getOpenLevel(g_Self->getLevel()).next;
  return next ? text(opensAt, next->roleLvl) : text(11357);
}

Check anAttempt(const Attempts& attempts, EBuyType mode, int price, int trialType) {
  // The attempts are copied into the handler, so the offer goes by the numbers of the moment when
  // the check was made.
  return need(attempts.left() > 0, [=] {
    attempt({need(attempts.bought < attempts.buyLimit, 10093), need(affordDiamonds(price).holds, [] { showVipWnd(); })},
            [&] { showBuyCombatWnd(mode, trialType); });
  });
}

void showNotice(Node& strip, const std::string& notice) {
  strip.visible = !notice.empty();
  strip.at<Label>("lbNotice").setText(notice);
}
