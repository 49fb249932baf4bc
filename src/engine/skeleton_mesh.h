// Pictures bent over the points of a mesh, on their way to the screen.
#pragma once
#include <span>
#include <vector>

#include "engine/canvas.h"
#include "engine/node.h"
#include "engine/skeleton_data.h"

// Draws those of one figure in one frame, in their order.
class MeshPainter {
 public:
  using Shape = std::vector<Canvas::Point>;  // its corners in turn

  // `bends`: where sequences stand between the bends of `motions`.
  MeshPainter(Canvas& canvas, const Paint& paint, const Motions& motions, std::span<const Affine> places,
              std::span<const float> bends)
      : canvas_(canvas), paint_(paint), motions_(motions), places_(places), bends_(bends) {}

  void draw(const SkeletonData::Image& image, Color color, float opacity, Blend blend);
  void passed(int slot) {
    if (slot == clipsUntil_) clipsUntil_ = -1;
  }

 private:
  void place(const Mesh& mesh);
  std::vector<Vec2> movedOf(const Mesh& mesh) const;
  // Puts what shows of the triangles in place of the points, and gives its own: `area` is all that their picture has.
  std::vector<int> cutUp(const std::vector<int>& triangles, const Rect& area);

  Canvas& canvas_;
  const Paint& paint_;
  const Motions& motions_;
  std::span<const Affine> places_;
  std::span<const float> bends_;
  Shape points_;
  std::vector<Vec2> window_;  // three corners each, anticlockwise: outside nothing shows
  int clipsUntil_ = -1;
};

Color tinted(Color one, Color other);

// From where to where a figure reaches at rest.
std::pair<float, float> widthAtRest(const SkeletonData& figure);
