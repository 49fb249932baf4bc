/*
 * Bends meshes over the places of their bones and gives their triangles to the canvas. `draw` lets
 * `place` fill `points_`, adds texels and colour, and cuts the triangles only when a window is
 * open or texels leave the picture's area. A mesh that clips shows nothing itself: its triangles
 * stay in `window_` and bound what is drawn after it, until `passed` gets the slot it named. So
 * images must come in drawing order, with `passed` told of the slots.
 */
#include "engine/skeleton_mesh.h"

#include <algorithm>
#include <limits>

#include "engine/pictures.h"
#include "engine/skeleton_bones.h"

namespace {
using Shape = MeshPainter::Shape;

// One hold's part of a point, which stands at the sum of them: a weight of 0.25 adds a quarter of
// where that bone alone would put it.
Vec2 placeOf(const MeshShape::Hold& hold, Vec2 moved, std::span<const Affine> places) {
  return places[size_t(hold.bone)] * (hold.at + moved) * hold.weight;
}

// Above 0 to the left of the way.
float sideOf(Vec2 from, Vec2 to, Vec2 point) {
  const Vec2 way = to - from, there = point - from;
  return way.x * there.y - way.y * there.x;
}

// What of a shape remains where `depth`, which changes evenly over it, isn't below 0.
template <class Depth>
Shape cut(const Shape& shape, Depth depth) {
  // Walks round the corners, keeps those inside and adds one wherever a side crosses the border. A
  // convex shape stays convex, which the fan in `cutUp` relies on.
  Shape kept;
  for (size_t i = 0; i < shape.size(); ++i) {
    const Canvas::Point &here = shape[i], &next = shape[(i + 1) % shape.size()];
    const float inside = depth(here), nextInside = depth(next);
    if (inside >= 0) kept.push_back(here);
    if ((inside >= 0) == (nextInside >= 0)) continue;
    // With depths 3 here and -1 next, the crossing is 3 / 4 along the side. The depths lie on
    // different sides of the border, so the divisor can't be 0.
    const float share = inside / (inside - nextInside);
    kept.push_back({between(here.at, next.at, share), between(here.texel, next.texel, share), here.color});
  }
  return kept;
}

using Corners3 = std::span<const Vec2, 3>;

// What of a shape lies to the left of each side.
Shape within(Corners3 window, Shape shape) {
  for (size_t side = 0; side < 3; ++side)
    shape =
        cut(shape, [&](const Canvas::Point& point) { return sideOf(window[side], window[(side + 1) % 3], point.at); });
  return shape;
}

// A mesh may reach over clear borders that were cut away: there its page has nothing, or another picture.
bool isCovered(const Rect& area, const Shape& shape) {
  constexpr float rounding = 0.01f;
  const Rect reach{area.x - rounding, area.y - rounding, area.w + 2 * rounding, area.h + 2 * rounding};
  return std::ranges::all_of(
      shape, [&](Vec2 texel) { return reach.contains(texel); }, &Canvas::Point::texel);
}

Shape covered(const Rect& area, Shape shape) {
  if (isCovered(area, shape)) return shape;
  shape = cut(shape, [&](const Canvas::Point& point) { return point.texel.x - area.x; });
  shape = cut(shape, [&](const Canvas::Point& point) { return area.x + area.w - point.texel.x; });
  shape = cut(shape, [&](const Canvas::Point& point) { return point.texel.y - area.y; });
  return cut(shape, [&](const Canvas::Point& point) { return area.y + area.h - point.texel.y; });
}
}  // namespace

Color tinted(Color one, Color other) {
  const auto part = [](int a, int b) { return std::uint8_t(a * b / 255); };
  return {part(one.r, other.r), part(one.g, other.g), part(one.b, other.b), part(one.a, other.a)};
}

void MeshPainter::draw(const SkeletonData::Image& image, Color color, float opacity, Blend blend) {
  const Mesh& mesh = *image.mesh;
  if (mesh.clipsUntil >= 0) {
    place(mesh);
    window_.clear();
    for (const int point : mesh.shape->triangles) window_.push_back(points_[size_t(point)].at);
    // `within` keeps what is left of each side, so a clockwise triangle, as a mirrored bone makes
    // it, would let nothing through; swapping two corners turns it round.
    for (size_t i = 0; i < window_.size(); i += 3)
      if (sideOf(window_[i], window_[i + 1], window_[i + 2]) < 0) std::swap(window_[i], window_[i + 1]);
    clipsUntil_ = mesh.clipsUntil;
    return;
  }
  if (!image.picture || opacity <= 0) return;
  place(mesh);
  const Picture& picture = paint_.gray ? *grayTwin(*image.picture) : *image.picture;
  const Size page = picture.texture->size();
  color = tinted(color, mesh.color);
  opacity = std::min(opacity, 1.f);
  for (size_t i = 0; i < points_.size(); ++i) {
    // Texels must be set before `cutUp`, which finds the picture's border by them and mixes them
    // for new corners.
    points_[i].texel = Vec2{picture.area.x, picture.area.y} + mesh.cut * mesh.shape->points[i].within;
    points_[i].color = color;
  }
  const bool isWhole = clipsUntil_ < 0 && isCovered(picture.area, points_);
  // `cutUp` replaces `points_`, so afterwards the mesh's own triangles fit them only if nothing
  // was cut.
  const std::vector<int> pieces = isWhole ? std::vector<int>() : cutUp(mesh.shape->triangles, picture.area);
  // What rounding leaves beyond the page isn't drawn at all.
  for (Canvas::Point& point : points_)
    point.texel = {std::clamp(point.texel.x, 0.f, page.w), std::clamp(point.texel.y, 0.f, page.h)};
  canvas_.triangles(*picture.texture, paint_.space, points_, isWhole ? mesh.shape->triangles : pieces, opacity, blend);
}

void MeshPainter::place(const Mesh& mesh) {
  const MeshShape& shape = *mesh.shape;
  const std::vector<Vec2> moved = movedOf(mesh);
  points_.assign(shape.points.size(), {});
  // Runs on from point to point, as `holdsEnd` counts from the shape's first hold: with ends 2 and
  // 3, the first point sums holds 0 and 1, the second takes hold 2.
  size_t hold = 0;
  for (size_t i = 0; i < points_.size(); ++i)
    for (; hold < shape.points[i].holdsEnd; ++hold)
      points_[i].at += placeOf(shape.holds[hold], moved.empty() ? Vec2() : moved[hold], places_);
}

// By hold; empty when nothing bends it.
std::vector<Vec2> MeshPainter::movedOf(const Mesh& mesh) const {
  std::vector<Vec2> moved;
  for (const float at : bends_) {
    // The whole part picks a bend, the rest is the share of the one after it: 4.25 is three
    // quarters of bend 4 and a quarter of bend 5. Several bends of the same mesh add up.
    const size_t number = size_t(at);
    if (motions_.bends[number].mesh != mesh.bendsAs) continue;
    const float share = at - float(number);
    moved.resize(mesh.shape->holds.size());
    const auto add = [&moved](const MeshBend& bend, float part) {
      for (size_t i = 0; i < bend.moved.size() && bend.first + i < moved.size(); ++i)
        moved[bend.first + i] += bend.moved[i] * part;
    };
    add(motions_.bends[number], 1 - share);
    // At a whole number the next bend isn't looked at, for after the last there is none.
    if (share > 0) add(motions_.bends[number + 1], share);
  }
  return moved;
}

std::vector<int> MeshPainter::cutUp(const std::vector<int>& wanted, const Rect& area) {
  const Shape whole = std::exchange(points_, {});
  std::vector<int> triangles;
  const auto add = [&](const Shape& piece) {
    const int first = int(points_.size());
    // A fan from the first corner: four corners give 0, 1, 2 and 0, 2, 3; fewer than three give no
    // triangle.
    for (int corner = 2; corner < int(piece.size()); ++corner)
      triangles.insert(triangles.end(), {first, first + corner - 1, first + corner});
    points_.insert(points_.end(), piece.begin(), piece.end());
  };
  for (size_t i = 0; i < wanted.size(); i += 3) {
    const Shape piece =
        covered(area, {whole[size_t(wanted[i])], whole[size_t(wanted[i + 1])], whole[size_t(wanted[i + 2])]});
    if (clipsUntil_ < 0) add(piece);
    for (size_t part = 0; clipsUntil_ >= 0 && part < window_.size(); part += 3)
      add(within(Corners3(window_.data() + part, 3), piece));
  }
  return triangles;
}

std::pair<float, float> widthAtRest(const SkeletonData& figure) {
  const std::vector<Affine> places = placesAtRest(*figure.motions);
  // Begins inside out, so that the first point sets both. If it is still so at the end, no slot
  // had a point to show, and both become 0.
  float left = std::numeric_limits<float>::infinity(), right = -left;
  const auto reaches = [&](Vec2 point) {
    left = std::min(left, point.x);
    right = std::max(right, point.x);
  };
  for (const SkeletonData::Slot& slot : figure.slots) {
    const auto& [picture, mesh] = slot.image;
    if (!picture) continue;
    if (!mesh) {
      const Rect drawn = picture->placeIn(picture->size);
      const Vec2 corner{slot.corner.x + drawn.x, slot.corner.y + drawn.y};
      for (const float x : {0.f, drawn.w})
        for (const float y : {0.f, drawn.h}) reaches(places[size_t(slot.bone)] * (corner + Vec2{x, y}));
      continue;
    }
    size_t hold = 0;
    for (const MeshShape::Point& point : mesh->shape->points) {
      Vec2 at;
      for (; hold < point.holdsEnd; ++hold) at += placeOf(mesh->shape->holds[hold], {}, places);
      reaches(at);
    }
  }
  return left > right ? std::pair(0.f, 0.f) : std::pair(left, right);
}
