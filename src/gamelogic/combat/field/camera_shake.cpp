/*
 * Plays a small skeleton's animation at a blow and reads the place of one bone as the field's
 * offset.
 */
#include "gamelogic/combat/field/camera_shake.h"

#include "engine/settings.h"
#include "gamelogic/login/login.h"

mxCameraShake::mxCameraShake() : mxUIAnimation("effect/spine/doudong/doudong") {}

bool mxCameraShake::isEnable() {
  // Without a login there is no key to look up, so shaking is on.
  return !g_Login || toInt(getConfigValue(g_Login->habitsKey() + "_" + numText(g_Login->lastServerId) + "_shake")) == 0;
}

void mxCameraShake::shake() {
  if (isEnable()) setAnimation("animation", false, 1.1f);
}

Vec2 mxCameraShake::offset() const {
  // Once the animation is complete the offset is zero.
  const auto bone = skeleton() && skeleton()->current() && !isComplete() ? skeleton()->findBone("bone") : std::nullopt;
  return bone ? bone->position * 2 : Vec2();
}
