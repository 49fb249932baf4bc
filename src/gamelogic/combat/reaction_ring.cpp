/*
 * Shows the ring of a timed touch and the grade that follows. open starts the ring, a press is
 * passed on to the battle, showGrade puts the grade above the ring's last place, and update fades
 * it out once the battle has no such attack left.
 */
#include "gamelogic/combat/reaction_ring.h"

#include "gamebase/audio_system.h"

namespace {
constexpr float kGradeAbove = 190, kGradePace = 0.5f;
constexpr std::string_view kGrades[] = {"bad", "good", "great", "perfect"};
}  // namespace

ReactionRing::ReactionRing(Node& wnd) : ring_(wnd.at("layerQte")), grade_(wnd.at("layerQteEval")) {
  ring_.anchor = grade_.anchor = {0.5f, 0.5f};
  btnQte_.on(ControlEvent::Down, [] {
    // Looked up at each press, as there may be no battle by then.
    if (Battle* const battle = g_CombatSystem->battle()) battle->touch(TouchKind::Ring);
  });
}

void ReactionRing::open(Vec2 at, Ticks runsOut) {
  ring_.visible = btnQte_.visible = true;
  ring_.position = at;
  g_Audio.playSound("audio/sound/dw_reaction_ring.mp3");
  auto& fxQte = ring_.at<mxUIAnimation>("fxQte");
  // Stretches the animation to the time left: one of 2 seconds with 1 to go plays at double speed.
  fxQte.setAnimation("animation", false, fxQte.getAnimDuration("animation") / seconds(runsOut));
}

void ReactionRing::showGrade(EQTEEval eval) {
  // The grade is used as an index, so kGrades must keep the order of EQTEEval.
  const std::string_view name = kGrades[size_t(eval)];
  g_Audio.playSound("audio/sound/dw_grade_" + std::string(name) + ".mp3");
  // Once graded, the ring takes no more touches until open shows the button again.
  btnQte_.visible = false;
  // The grade before may still be fading; its action and its opacity must not carry over.
  grade_.stopActions();
  grade_.visible = true;
  grade_.opacity = 1;
  grade_.position = ring_.position + Vec2{0, kGradeAbove};
  grade_.at<mxUIAnimation>("fxPingjia").setAnimation(name, false, kGradePace);
  for (const std::string_view word : kGrades) grade_.at(word).visible = word == name;
}

// A grade stays until the next one of its combo, or until that is over.
void ReactionRing::update(Battle& battle) {
  // isRunning keeps later updates from starting a second fade over the first.
  if (!grade_.visible || grade_.isRunning() || battle.qte.getQteAttack()) return;
  grade_.run(sequence({delay(1), fadeTo(0.25f, 0), ::hide()}));
}
