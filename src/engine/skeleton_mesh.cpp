#include "engine/skeleton_mesh.h"

#include <algorithm>
#include <limits>

#include "engine/pictures.h"
#include "engine/skeleton_bones.h"

namespace {
Vec2 placeOf(const MeshShape::Hold& hold, Vec2 moved, std::span<const Affine> places) {
  return places[size_t(hold.bone)] * (hold.at + moved) * hold.weight;
}

// Above 0 to the left of the way.
float sideOf(Vec2 from, Vec2 to, Vec2 point) {
  const Vec2 way = to - from, there = point - from;
  return way.x * there.y - way.y * there.x;
}

using Corners3 = std::span<const Vec2, 3>;

// What of a shape lies to the left of each side.
std::vector<Canvas::Point> within(Corners3 window, std::vector<Canvas::Point> shape) {
  for (size_t side = 0; side < 3; ++side) {
    const Vec2 from = window[side], to = window[(side + 1) % 3];
    std::vector<Canvas::Point> kept;
    for (size_t i = 0; i < shape.size(); ++i) {
      const Canvas::Point &here = shape[i], &next = shape[(i + 1) % shape.size()];
      const float inside = sideOf(from, to, here.at), nextInside = sideOf(from, to, next.at);
      if (inside >= 0) kept.push_back(here);
      if ((inside >= 0) == (nextInside >= 0)) continue;
      const float share = inside / (inside - nextInside);
      kept.push_back({between(here.at, next.at, share), between(here.texel, next.texel, share), here.color});
    }
    shape = std::move(kept);
  }
  return shape;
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
    const Vec2 texel = Vec2{picture.area.x, picture.area.y} + mesh.cut * mesh.shape->points[i].within;
    points_[i].texel = {std::clamp(texel.x, 0.f, page.w), std::clamp(texel.y, 0.f, page.h)};
    points_[i].color = color;
  }
  if (clipsUntil_ < 0) {
    canvas_.triangles(*picture.texture, paint_.space, points_, mesh.shape->triangles, opacity, blend);
    return;
  }
  std::vector<int> triangles = mesh.shape->triangles;
  clip(triangles);
  canvas_.triangles(*picture.texture, paint_.space, points_, triangles, opacity, blend);
}

void MeshPainter::place(const Mesh& mesh) {
  const MeshShape& shape = *mesh.shape;
  const std::vector<Vec2> moved = movedOf(mesh);
  points_.assign(shape.points.size(), {});
  size_t hold = 0;
  for (size_t i = 0; i < points_.size(); ++i)
    for (; hold < shape.points[i].holdsEnd; ++hold)
      points_[i].at += placeOf(shape.holds[hold], moved.empty() ? Vec2() : moved[hold], places_);
}

// By hold; empty when nothing bends it.
std::vector<Vec2> MeshPainter::movedOf(const Mesh& mesh) const {
  std::vector<Vec2> moved;
  for (const float at : bends_) {
    const size_t number = size_t(at);
    if (motions_.bends[number].mesh != mesh.bendsAs) continue;
    const float share = at - float(number);
    moved.resize(mesh.shape->holds.size());
    const auto add = [&moved](const MeshBend& bend, float part) {
      for (size_t i = 0; i < bend.moved.size() && bend.first + i < moved.size(); ++i)
        moved[bend.first + i] += bend.moved[i] * part;
    };
    add(motions_.bends[number], 1 - share);
    if (share > 0) add(motions_.bends[number + 1], share);
  }
  return moved;
}

void MeshPainter::clip(std::vector<int>& triangles) {
  const std::vector<Canvas::Point> whole = std::exchange(points_, {});
  const std::vector<int> wanted = std::exchange(triangles, {});
  for (size_t i = 0; i < wanted.size(); i += 3)
    for (size_t part = 0; part < window_.size(); part += 3) {
      const std::vector<Canvas::Point> shown =
          within(Corners3(window_.data() + part, 3),
                 {whole[size_t(wanted[i])], whole[size_t(wanted[i + 1])], whole[size_t(wanted[i + 2])]});
      const int first = int(points_.size());
      for (int corner = 2; corner < int(shown.size()); ++corner)
        triangles.insert(triangles.end(), {first, first + corner - 1, first + corner});
      points_.insert(points_.end(), shown.begin(), shown.end());
    }
}

std::pair<float, float> widthAtRest(const SkeletonData& figure) {
  const std::vector<Affine> places = placesAtRest(*figure.motions);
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
