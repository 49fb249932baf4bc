// A hero on the battlefield: its doll and what it wears of buffs. Its stand stays on its slot, and its bars are drawn
// after all figures, so both live in layers of their own. Its origin is between the feet.
#pragma once
#include "gamelogic/combat/field/hero_animation.h"
#include "gamelogic/combat/field/hero_buffs.h"
#include "gamelogic/combat/field/hero_hud.h"

class HeroFigure : public Node {
 public:
  HeroFigure(const mxHero& hero, Node& ground, Node& bars);
  void leave();  // takes it off the field with all that is its own

  const mxHero& hero;  // only while the figure is on the field
  mxHeroAnimation& anim;
  mxHeroBuff &buffHead, &buffFront, &buffGround;
  mxHeroHud& hud;
  mxHeroMowenBuff mowenEffect;
  int skillIndex = 0;  // of the skill that it started last

  // Places on the field.
  Vec2 getFocusPos() const { return position + Vec2{0, height_ / 2}; }
  Vec2 overHead() const { return hud.position + Vec2{0, hud.top()}; }
  // Where it stands: for whoever leaps, the place that he is about to reach. What happens there doesn't wait for him.
  Vec2 standsAt() const { return isLeaping() ? to_ : position; }
  Vec2 placeOf(std::string_view bone) const;
  float largeness() const;  // 1 for all but bosses

  void goTo(Vec2 to, float time);  // a place of the battle
  void enter(HeroState state);
  // While the field is dimmed a figure stands before the dark or behind it.
  enum class Light { Plain, Dimmed, Lifted, Attacker };
  // `order`: that of its side among the figures.
  void step(float seconds, Light light, int order);

 private:
  bool isLeaping() const;
  void move(float seconds);
  void leaveStreaks(Vec2 way);
  float bodyOpacity() const;

  const float height_, behind_;
  Sprite &stand_, &shadow_;
  mxUIAnimation& focus_;
  Vec2 from_, to_;
  float moveTime_ = 0, moved_ = 0, age_ = 0;
};
