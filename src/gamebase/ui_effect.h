// Small movements that many screens share, and rows of stars.
#pragma once
#include "engine/sprite.h"

// Each of these ends what the node was doing, and never ends itself.
namespace mxUIEffect {
void createRotationAction(Node& node, float seconds);
void createArrowMoveAction(Node& node, float distance, float seconds);  // down and up
void createRowMoveAction(Node& node, float distance, float seconds);    // left and right of where it stands
void createRowMoveFadeToAction(Node& node, float distance, float seconds);
void createNotifyTagScaleAction(Node& node, Vec2 factor = {1, 1});  // the beat of a red point
void runFadeToAction(Node& node);
void runScaleToAction(Node& node);
void runMoveByAction(Node& node, float distance);  // up and down

// For <stars name="stars"/>. At least five show, the first `count` lit; revealed, they come one after the other.
void centerHeroStar(Node& row, int count, int most = 0, bool reveal = false);
void centerEquipStar(Node& row, int halves);  // of ten stars
void refreshStar(Node& row, int count);       // five stars, that take the next colour with every five
}  // namespace mxUIEffect

// No touch is taken while the action runs, and the back key is not heard. That ends with it, also when it is stopped or
// its node goes: `run(blocking(sequence({…})))`.
Ref<Action> blocking(Ref<Action> action);

// A red point or a "new" tag, <beating> in layouts. There are hundreds, mostly hidden: they beat by the clock while
// they are drawn, not by an action.
class BeatingMark : public Sprite {
 protected:
  void draw(Canvas& canvas, const Paint& paint) override;
};
