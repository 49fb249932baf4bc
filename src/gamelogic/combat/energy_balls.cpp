/*
 * Keeps the balls that wait on the field, by number. A tap reports the number to the battle and
 * swells the ball; the ball goes when gather() is called.
 */
#include "gamelogic/combat/energy_balls.h"

#include "gamebase/audio_system.h"
#include "gamebase/layout.h"

namespace {
constexpr std::string_view kLayout = "combat_energyball", kSound = "audio/sound/dw_rise_normal.mp3";
constexpr float kExitTime = 0.6f;
}  // namespace

void EnergyBalls::spawn(int number, Vec2 at) {
  Node& ball = layer_.add(waiting_[number] = loadLayoutNode(kLayout));
  ball.anchor = {0.5f, 0.5f};
  ball.position = at;
  ball.at<mxUIAnimation>("fxBall").playAnimationOnce("enter", "loop");
  ball.at<Button>("btnBall").onTap([number, &ball] {
    if (Battle* const battle = g_CombatSystem->battle()) battle->touch(TouchKind::EnergyBall, number);
    // A young ball is not gathered at once: it swells, to say that it has been touched.
    ball.run(scaleTo(0.15f, 1.3f, easeBack));
  });
  g_Audio.playSound(kSound);
}

Vec2 EnergyBalls::gather(int number) {
  // The number is taken out first, so gathering it again finds nothing and returns a zero place.
  const auto found = waiting_.extract(number);
  if (!found) return {};
  Node& ball = *found.mapped();
  // A ball on its way out can't be tapped again.
  ball.at("btnBall").visible = false;
  ball.at<mxUIAnimation>("fxBall").setAnimation("exit");
  // The layer holds the ball until its exit has played.
  ball.run(sequence({delay(kExitTime), removeSelf()}));
  g_Audio.playSound(kSound);
  return ball.position;
}

void EnergyBalls::clear() {
  layer_.removeChildren();
  waiting_.clear();
  if (!spare_) spare_ = loadLayoutNode(kLayout);
}
