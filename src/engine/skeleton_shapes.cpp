/*
 * Turns what a file says of a picture or an outline into a `MeshShape`: points with the bones that
 * hold them, and triangles over them. `readShape` takes the numbers as written and checks that
 * they fit, `readRegion` makes a rectangle, and `readOutline` cuts an outline into triangles.
 * Places are shares of the whole picture, counted from its top left; `cutOf` leads from them to
 * pixels of the region.
 */
#include "engine/skeleton_shapes.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {
std::vector<Vec2> pointsOf(const Json& numbers) {
  const json::array& list = listOf(numbers);
  std::vector<Vec2> points;
  for (size_t i = 0; i + 1 < list.size(); i += 2) points.push_back({figureNumber(list[i]), figureNumber(list[i + 1])});
  return points;
}

// Cuts an outline into triangles, corner by corner.
std::vector<int> trianglesOf(const std::vector<Vec2>& outline) {
  const auto turn = [&](int a, int b, int c) {
    const Vec2 one = outline[size_t(b)] - outline[size_t(a)], two = outline[size_t(c)] - outline[size_t(b)];
    return one.x * two.y - one.y * two.x;
  };
  std::vector<int> left(outline.size()), triangles;
  float area = 0;
  for (size_t i = 0; i < left.size(); ++i) {
    left[i] = int(i);
    const Vec2 here = outline[i], next = outline[(i + 1) % outline.size()];
    area += here.x * next.y - here.y * next.x;
  }
  // The search for a free corner needs an anticlockwise outline; a negative sum means that it runs
  // clockwise.
  if (area < 0) std::ranges::reverse(left);
  while (left.size() >= 3) {
    const size_t count = left.size();
    size_t corner = 0;  // when none stands free, the outline crosses itself: any will do
    for (size_t i = 0; i < count; ++i) {
      const int a = left[(i + count - 1) % count], b = left[i], c = left[(i + 1) % count];
      // A corner is free when it bends outwards and no other corner lies in its triangle or on the
      // sides, so cutting it off leaves a sound outline. Each round takes one corner away, so n
      // corners give n - 2 triangles.
      const bool isFree =
          turn(a, b, c) > 0 && std::ranges::none_of(left, [&](int p) {
            return p != a && p != b && p != c && turn(a, b, p) >= 0 && turn(b, c, p) >= 0 && turn(c, a, p) >= 0;
          });
      if (isFree) {
        corner = i;
        break;
      }
    }
    triangles.insert(triangles.end(), {left[(corner + count - 1) % count], left[corner], left[(corner + 1) % count]});
    left.erase(left.begin() + std::ptrdiff_t(corner));
  }
  return triangles;
}

Ref<MeshShape> plainShape(const std::vector<Vec2>& corners, const std::vector<Vec2>& places, int bone,
                          std::vector<int> triangles) {
  auto shape = make<MeshShape>();
  for (size_t i = 0; i < corners.size(); ++i) {
    shape->holds.push_back({corners[i], bone, 1});
    shape->points.push_back({i < places.size() ? places[i] : Vec2(), i + 1});
  }
  shape->triangles = std::move(triangles);
  return shape;
}

Size uprightArea(const Region& region) {
  const Rect& area = region.picture->area;
  // A turned picture lies on its side in the page, so its width and height there change places.
  return region.turned ? Size{area.h, area.w} : Size{area.w, area.h};
}
}  // namespace

Ref<MeshShape> readShape(const Json& mesh, int bone, size_t bones) {
  const std::vector<Vec2> places = pointsOf(at(mesh, "uvs"));
  const json::array& vertices = listOf(at(mesh, "vertices"));
  auto shape = make<MeshShape>();
  size_t next = 0;
  // Past the end it gives -1 but still counts on: a missing count or bone is refused at once, a
  // missing x, y or weight by the last look at `next`.
  const auto number = [&] { return next++ < vertices.size() ? figureNumber(vertices[next - 1]) : -1; };
  // Without weights a point has two numbers, so four points have 8. With more, each point has a
  // count, then bone, x, y and weight for each hold: 20 for four points with one hold each.
  const bool weighted = vertices.size() > places.size() * 2;
  for (const Vec2 place : places) {
    const int holds = weighted ? int(number()) : 1;
    if (holds < 0 || size_t(holds) > vertices.size()) return nullptr;
    for (int i = 0; i < holds; ++i) {
      const float holder = weighted ? number() : float(bone);
      const float x = number(), y = number(), weight = weighted ? number() : 1;
      if (holder < 0 || holder >= float(bones)) return nullptr;
      shape->holds.push_back({{x, y}, int(holder), weight});
    }
    shape->points.push_back({place, shape->holds.size()});
  }
  if (next != vertices.size()) return nullptr;
  for (const Json& point : listOf(at(mesh, "triangles"))) {
    const float index = figureNumber(point);
    if (index < 0 || index >= float(places.size())) return nullptr;
    shape->triangles.push_back(int(index));
  }
  return shape->triangles.size() % 3 == 0 ? shape : nullptr;
}

Ref<MeshShape> readRegion(const Json& file, const Region& region, int bone) {
  const auto& [w, h] = region.picture->size;
  const Size area = uprightArea(region);
  const Vec2 offset = region.picture->offset, scale{floatAt(file, "scaleX", 1) * floatAt(file, "width", w),
                                                    floatAt(file, "scaleY", 1) * floatAt(file, "height", h)};
  const float turn = floatAt(file, "rotation") / 180 * std::numbers::pi_v<float>;
  std::vector<Vec2> corners, places;
  for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}}) {
    // What is left of the picture is placed by the whole: 60 of 100 after an offset of 10 reach
    // from 0.1 to 0.7, which at a width of 100 is from -40 to 20 around the middle.
    const Vec2 part{(offset.x + corner.x * area.w) / w, (offset.y + corner.y * area.h) / h};
    const Vec2 from{(part.x - 0.5f) * scale.x, (part.y - 0.5f) * scale.y};
    // The offset counts from below, places from above.
    places.push_back({part.x, 1 - part.y});
    corners.push_back({floatAt(file, "x") + from.x * std::cos(turn) - from.y * std::sin(turn),
                       floatAt(file, "y") + from.x * std::sin(turn) + from.y * std::cos(turn)});
  }
  return plainShape(corners, places, bone, {0, 1, 2, 0, 2, 3});
}

Ref<MeshShape> readOutline(const Json& file, int bone) {
  constexpr size_t most = 200;  // cutting takes longer with each corner
  const std::vector<Vec2> outline = pointsOf(at(file, "vertices"));
  if (outline.size() < 3 || outline.size() > most) return nullptr;
  return plainShape(outline, {}, bone, trianglesOf(outline));
}

Affine cutOf(const Region& region) {
  const auto& [w, h] = region.picture->size;
  const Size area = uprightArea(region);
  const Vec2 offset = region.picture->offset;
  const float top = h - offset.y - area.h;
  // With w 100, an offset of 10 and 60 left, place 0.1 goes to 0 and 0.7 to 60. When turned, the
  // picture's x runs backwards along the region's y: 0.1 goes to 60 and 0.7 to 0.
  return region.turned ? Affine{0, -w, h, 0, -top, area.w + offset.x} : Affine{w, 0, 0, h, -offset.x, -top};
}
