// The bars over a hero's head and the icons of its buffs. Its origin is the middle of the lowest bar's lower edge.
#pragma once
#include "engine/progress_bar.h"
#include "engine/sprite.h"
#include "gamecore/combat/hero.h"

// Heroes with doubled health have two bars, one over the other. In per cent.
struct HpSections {
  float upper = 0, lower = 0;
  bool operator==(const HpSections&) const = default;
};
HpSections hpSections(int hpPercent, bool doubled);

class mxHeroHud : public Node {
 public:
  explicit mxHeroHud(const mxHero& hero);
  void step(std::span<const Buff* const> held, float seconds);
  float top() const;  // of all that it shows now

 private:
  struct Bar {
    ProgressBar& bar;
    float target = 0;
    void to(float percent, float seconds);
  };
  ProgressBar& addBar(std::string_view fill, Rect box);
  void showIcons(std::span<const Buff* const> held);

  const mxHero& hero_;
  Sprite& special_;
  Bar lowerHp_, hp_, mp_, zc_;
  ColorLayer& shield_;
  std::vector<Ref<Sprite>> icons_;
  size_t iconCount_ = 0;
  float pulse_ = 0;
};
