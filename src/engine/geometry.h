// Points, sizes, boxes, colours and the flat transformation. Positions run to the right and upwards;
// angles are degrees, clockwise.
#pragma once
#include <cmath>
#include <cstdint>

struct Vec2 {
  float x = 0, y = 0;
  constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
  constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  constexpr bool operator==(const Vec2&) const = default;
  float length() const { return std::hypot(x, y); }
};
constexpr Vec2 between(Vec2 from, Vec2 to, float share) { return from + (to - from) * share; }

struct Size {
  float w = 0, h = 0;
  constexpr bool operator==(const Size&) const = default;
};

struct Rect {
  float x = 0, y = 0, w = 0, h = 0;
  constexpr bool operator==(const Rect&) const = default;
  constexpr bool contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x <= x + w && p.y <= y + h; }
  constexpr Vec2 center() const { return {x + w / 2, y + h / 2}; }
};

// Distances inwards from the four edges of a box.
struct Edges {
  float top = 0, right = 0, bottom = 0, left = 0;
  constexpr bool operator==(const Edges&) const = default;
  constexpr float across() const { return left + right; }
  constexpr float down() const { return top + bottom; }
};

struct Color {
  std::uint8_t r = 255, g = 255, b = 255, a = 255;
  constexpr bool operator==(const Color&) const = default;
};

// 0xRRGGBB
constexpr Color rgb(std::uint32_t hex) {
  return {std::uint8_t(hex >> 16), std::uint8_t(hex >> 8), std::uint8_t(hex), 255};
}

// How a colour looks on what is locked or used up: old paper and brown ink, with a trace of what it was. Colours that
// are multiplied with their opacity say so in `covered`, from 0 to 255.
constexpr Color faded(Color c, int covered = 255) {
  const int light = (c.r * 77 + c.g * 150 + c.b * 29) >> 8;
  const auto part = [=](int own, int ink, int paper) {
    return std::uint8_t((5 * (ink * covered + (paper - ink) * light) / 255 + own) / 6);
  };
  return {part(c.r, 66, 216), part(c.g, 38, 190), part(c.b, 28, 148), c.a};
}

// x' = a*x + c*y + tx, y' = b*x + d*y + ty
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
  constexpr Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  constexpr Affine operator*(const Affine& o) const {
    return {a * o.a + c * o.b, b * o.a + d * o.b,        a * o.c + c * o.d,
            b * o.c + d * o.d, a * o.tx + c * o.ty + tx, b * o.tx + d * o.ty + ty};
  }
  // A flattened transformation (scale 0) has no inverse; everything then maps to the origin.
  constexpr Affine inverse() const {
    const float det = a * d - b * c;
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
  }
};
