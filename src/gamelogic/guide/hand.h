// How the tutorial's hand points at a control: the fingertip rests on its edge, and the hand comes from where it hides
// the fewest words of the window on top.
#pragma once
#include <optional>

#include "engine/node.h"

struct HandPose {
  Vec2 tip;             // in the world
  Vec2 scale = {1, 1};  // mirrored, it comes from the left or from above
};
// It stays as it is now until it would hide clearly less in another way.
HandPose poseHand(const Rect& control, std::optional<HandPose> now = {});

Rect placeOf(const Node& node);  // in the world
