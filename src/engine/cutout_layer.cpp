/*
 * Colours a layer except for a round hole, with triangles between rings of points. The inner two
 * rings fade from clear to the layer's colour, and the outermost carries it past the edges, where
 * the clip cuts it off. Without a hole or a radius the base class draws.
 */
#include "engine/cutout_layer.h"

#include <numbers>

#include "engine/canvas.h"

void CutoutLayer::setCenterRadius(Vec2 center, float radius) {
  center_ = center;
  radius_ = radius;
  hasHole_ = true;
}

void CutoutLayer::draw(Canvas& canvas, const Paint& paint) {
  if (!hasHole_ || radius_ <= 0) return ColorLayer::draw(canvas, paint);
  // Three rings of points: the hole's soft edge, and one that lies beyond every corner of the layer.
  constexpr int corners = 64;
  // In a layer of 100 by 100 with a radius of 10 at its middle this gives 0 + 100 + 100 + 10 =
  // 210, while the corners are 71 away.
  const float beyond = (center_ - Vec2{size.w / 2, size.h / 2}).length() + size.w + size.h + radius_;
  Color clear = color;
  clear.a = 0;
  const std::pair<float, Color> rings[] = {{radius_ - 1, clear}, {radius_ + 1, color}, {beyond, color}};
  std::vector<Canvas::Point> points;
  std::vector<int> indices;
  for (const auto& [radius, ringColor] : rings)
    for (int i = 0; i < corners; ++i) {
      const float turn = float(i) * 2 * std::numbers::pi_v<float> / corners;
      points.push_back({center_ + Vec2{std::cos(turn), std::sin(turn)} * radius, {2, 2}, ringColor});
    }
  for (int ring = 0; ring < 2; ++ring)
    for (int i = 0; i < corners; ++i) {
      // The modulo closes the ring: for i = 63, b is its point 0.
      const int a = ring * corners + i, b = ring * corners + (i + 1) % corners;
      indices.insert(indices.end(), {a, b, a + corners, a + corners, b, b + corners});
    }
  canvas.clip(paint.space, {0, 0, size.w, size.h});
  canvas.triangles(paint.space, points, indices, paint.opacity);
  canvas.unclip();
  coverSides(paint);
}
