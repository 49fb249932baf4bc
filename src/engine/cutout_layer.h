// A dark layer with a round hole: what the player shall look at.
#pragma once
#include "engine/sprite.h"

class CutoutLayer : public ColorLayer {
 public:
  using ColorLayer::ColorLayer;

  // Without a hole it is a plain layer.
  void setCutoutLayer(bool hasHole) { hasHole_ = hasHole; }
  void setCenterRadius(Vec2 center, float radius);

 protected:
  void draw(Canvas& canvas, const Paint& paint) override;

 private:
  bool hasHole_ = false;
  Vec2 center_;
  float radius_ = 0;
};
