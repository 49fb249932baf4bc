// The doll of a hero in battle: its motions, and the sounds that go with them.
#pragma once
#include <span>

#include "gamebase/ui_animation.h"
#include "gamecore/combat/battle_time.h"

class mxHeroAnimation : public mxUIAnimation {
 public:
  explicit mxHeroAnimation(int avatarId);

  // Once from `into`, then `next` in a loop. With no `next` it loops. The fallen stay lying.
  void play(std::string_view name, std::string_view next, float into);
  // Every skill has a beat of its own, while all dolls move alike: the motion under way is hurried, held back and
  // repeated so that a stroke comes down at each of these times.
  void strikeAt(std::span<const Ticks> blows);
  // Holds still for the blink of an eye, which gives a blow its weight.
  void hitStop();
  void flush(Color tint);

  // Where a bone is, in the parent's space; a point at the belly for a bone that the doll lacks.
  Vec2 findBonePosition(std::string_view bone) const;

 private:
  void playAnimSound(std::string_view name);
  void sweepUntil(float blow);
  void again(float from);
  void swing(float stroke, float within);
  void turnUntil(float blow, float stroke);

  std::string next_;
  Entry playing_;
};
