/*
 * Turns the keys of one value into a row of straight or sudden steps. A key's curve shapes the way
 * to the key after it, so `readKeys` looks back at the key before and lays short straight pieces
 * along its curve. A key set earlier than the last one takes the last one's time.
 */
#include "engine/skeleton_keys.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {
// The curve on the way from one key to the next, in the unit square; nothing for a straight one.
struct Bezier {
  Vec2 first, second;
  Vec2 at(float t) const {
    const float s = 1 - t;
    return first * (3 * s * s * t) + second * (3 * s * t * t) + Vec2{1, 1} * (t * t * t);
  }
};
std::optional<Bezier> curveOf(const Json& key) {
  const Json& curve = at(key, "curve");
  const json::array& four = listOf(curve);
  const auto shaped = [](float x1, float y1, float x2, float y2) {
    // With both x within 0 to 1 the curve's time can't turn back, so its pieces come out in order;
    // y may leave the square, which lets a value swing past its keys.
    return Bezier{{std::clamp(x1, 0.f, 1.f), y1}, {std::clamp(x2, 0.f, 1.f), y2}};
  };
  if (four.size() == 4)
    return shaped(figureNumber(four[0]), figureNumber(four[1]), figureNumber(four[2]), figureNumber(four[3]));
  if (!curve.is_number()) return std::nullopt;
  return shaped(figureNumber(curve), floatAt(key, "c2"), floatAt(key, "c3", 1), floatAt(key, "c4", 1));
}
}  // namespace

float timeOf(const Json& key) { return std::max(0.f, floatAt(key, "time")); }

std::vector<Curve::Key> readKeys(const json::array& list, float rest, Way way, const ValueOf& valueOf) {
  constexpr int pieces = 10;
  std::vector<Curve::Key> keys;
  // The list must not be empty. The key put in front holds the value at rest until the first one.
  if (timeOf(list[0]) > 0) keys.push_back({0, rest, nullptr});
  const Json* before = nullptr;
  for (const Json& key : list) {
    const Curve::Key last = keys.empty() ? Curve::Key{} : keys.back();
    const float time = std::max(timeOf(key), last.time), value = valueOf(key, last.value);
    const bool isSudden = !before || way == Way::Steps || textOf(at(*before, "curve")) == "stepped";
    if (const auto curve = isSudden || value == last.value ? std::nullopt : curveOf(*before))
      for (int i = 1; i < pieces; ++i) {
        const Vec2 along = curve->at(float(i) / pieces);
        const float share = way == Way::Swings ? along.y : std::clamp(along.y, 0.f, 1.f);
        keys.push_back({std::lerp(last.time, time, along.x), std::lerp(last.value, value, share), linear});
      }
    keys.push_back({time, value, isSudden ? nullptr : linear});
    before = &key;
  }
  return keys;
}
