// What a hero's skills have gathered, on his card: a pip for each of a few, or one pip and a number for many.
#pragma once
#include "engine/label.h"
#include "engine/sprite.h"
#include "gamecore/combat/hero.h"

class EnergyPips {
 public:
  explicit EnergyPips(Node& card);
  void refresh(const mxHero& hero);
  void update(const mxHero& hero);

 private:
  void draw(const mxHero& hero, int count);
  Node& pip(int number);

  Node& pips_;
  Label& lbEnergy_;
  int lastEnergy_ = 0;
};
