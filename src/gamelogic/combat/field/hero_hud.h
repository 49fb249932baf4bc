// The bars over a hero's head and the icons of its buffs. Its origin is the middle of the lowest bar's lower edge.
#pragma once
#include "engine/sprite.h"
#include "gamecore/combat/hero.h"
#include "gamelogic/combat/bars.h"

class mxHeroHud : public Node {
 public:
  explicit mxHeroHud(const mxHero& hero);
  void step(std::span<const Buff* const> held, float seconds);
  float top() const;  // of all that it shows now

 private:
  ProgressBar& addBar(std::string_view fill, Rect box);
  void showIcons(std::span<const Buff* const> held);

  const mxHero& hero_;
  Sprite& special_;
  EasedBar lowerHp_, hp_, mp_, zc_;
  ColorLayer& shield_;
  std::vector<Ref<Sprite>> icons_;
  size_t iconCount_ = 0;
  float pulse_ = 0;
};
