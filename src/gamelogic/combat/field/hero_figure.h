// A hero on the battlefield. Its origin is between the feet.
#pragma once
#include "gamebase/ui_animation.h"
#include "gamecore/combat/hero.h"

// A time of the battle on the engine's clock.
constexpr float seconds(Ticks time) { return static_cast<float>(time) / 1_s; }

class HeroFigure : public Node {
 public:
  explicit HeroFigure(const mxHero& hero);
  const mxHero& hero;

  float getAnimScale() const { return hero.hasBossState() ? 0.845f : 0.65f; }
  Vec2 getFocusPos() const { return position + Vec2{0, 100}; }
  void goTo(Vec2 to, float time);
  void play(std::string_view name, std::string_view next, float into);

 private:
  mxUIAnimation& anim_;
};
