// A big skill is announced on a ribbon in the colour of the hero's country, with its portrait and the skill's name.
#pragma once
#include "engine/node.h"
#include "gamecore/combat/hero.h"

// One at a time, at the pace of the clock on the wall. Its origin is the middle of the screen.
class SkillRibbon : public Node {
 public:
  SkillRibbon() { startUpdates(); }
  void announce(const mxHero& hero, int skillId);
  void update(float seconds) override;

  static std::string clothOf(int country);
  static std::string bustOf(int avatarId);

 private:
  int skillId_ = 0;
  ForceType side_{};
};
