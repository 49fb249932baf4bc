// Some of the player's heroes stroll about his city, and talk.
#pragma once
#include <vector>

#include "engine/node.h"

class qnCityHero;

class CityHeroes {
 public:
  explicit CityHeroes(Node& city);
  void refreshCityHero();  // more of them come out, as far as there is room
  void update();           // every frame while the city is seen

 private:
  std::vector<int> atHome() const;  // heroes who are not out
  Vec2 freePlace() const;           // where nobody rests or goes

  Node& city_;
  std::vector<qnCityHero*> heroes_;
  double lastShowTalkTm_;
};
