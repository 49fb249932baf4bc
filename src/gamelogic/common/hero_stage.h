// A hero on the stage of his country, behind everything else on a page: <hero_stage/>. Touched, he shows off.
#pragma once
#include "gamecore/hero/hero_avatar.h"

class Scenery;

class HeroStage {
 public:
  explicit HeroStage(Node& stage);

  void show(int country, int avatarId);  // who stands there already goes on as he was
  mxHeroAvatar& figure() { return figure_; }

 private:
  Scenery& scenery_;
  mxHeroAvatar& figure_;
  int country_ = 0, avatarId_ = 0;
};

void showCountryScene(Scenery& scenery, int country);
