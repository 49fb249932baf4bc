// Some of the player's heroes stroll along the road of his city, and talk.
#pragma once
#include <vector>

#include "engine/node.h"

class qnCityHero;

class CityHeroes {
 public:
  CityHeroes(Node& road, Node& words);  // what they say stands in a layer of its own, above the signs
  void refreshCityHero();               // more of them come out, as far as there is room
  void update();                        // every frame while the city is seen

 private:
  std::vector<int> atHome() const;  // heroes who are not on the road

  Node &road_, &words_;
  std::vector<qnCityHero*> heroes_;
  double lastShowTalkTm_;
};
