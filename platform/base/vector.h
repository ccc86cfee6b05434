#pragma once

#include <cmath>
#include <compare>
#include <cstdint>

namespace Vexo {

// The small value types of geometry and drawing (Vec2, Vec3, Cell, Rect, Colour), and interpolation between
// them.

struct Vec2 {
  float x = 0, y = 0;

  Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  Vec2 operator-() const { return {-x, -y}; }
  Vec2 operator*(float f) const { return {x * f, y * f}; }
  Vec2 operator/(float f) const { return {x / f, y / f}; }
  Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  bool operator==(const Vec2&) const = default;

  float Length() const { return std::sqrt(x * x + y * y); }
};

// Multiplies x by x and y by y.
inline Vec2 Scale(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }

struct Vec3 {
  float x = 0, y = 0, z = 0;

  Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

  Vec2 XY() const { return {x, y}; }
  Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
  Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
  Vec3 operator-() const { return {-x, -y, -z}; }
  Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
  Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
  Vec3& operator+=(Vec3 o) { return *this = *this + o; }
  Vec3& operator-=(Vec3 o) { return *this = *this - o; }
  bool operator==(const Vec3&) const = default;

  float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

// A square of the board, or any other pair of whole numbers.
struct Cell {
  std::int32_t x = 0, y = 0;

  Cell operator+(Cell o) const { return {x + o.x, y + o.y}; }
  Cell operator-(Cell o) const { return {x - o.x, y - o.y}; }
  bool operator==(const Cell&) const = default;
  auto operator<=>(const Cell&) const = default;
};

// `x` and `y` are the corner with the smallest coordinates.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  float Right() const { return x + width; }
  float Top() const { return y + height; }
  Vec2 Min() const { return {x, y}; }
  Vec2 Size() const { return {width, height}; }
  Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
  bool operator==(const Rect&) const = default;
};

struct Colour {
  float r = 1, g = 1, b = 1, a = 1;

  Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  Colour operator*(Colour o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  bool operator==(const Colour&) const = default;
};

// Interpolates from `a` to `b`. The result lies beyond them when `t` is outside 0 to 1.
inline float LerpUnclamped(float a, float b, float t) { return a + (b - a) * t; }
inline Vec2 LerpUnclamped(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
inline Vec3 LerpUnclamped(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
inline Colour LerpUnclamped(Colour a, Colour b, float t) {
  return {LerpUnclamped(a.r, b.r, t), LerpUnclamped(a.g, b.g, t), LerpUnclamped(a.b, b.b, t),
          LerpUnclamped(a.a, b.a, t)};
}

inline float Clamp01(float t) { return t < 0 ? 0 : t > 1 ? 1 : t; }

template <class T>
T Lerp(T a, T b, float t) {
  return LerpUnclamped(a, b, Clamp01(t));
}

// The shortest way from one angle to another, in degrees from -180 to 180.
float DeltaAngle(float from, float to);

// Follows a moving target like a damped spring that never overshoots. `speed` belongs to the caller and is
// kept between calls. Times are in seconds.
float SmoothDamp(float now, float target, float& speed, float smoothTime, float maxSpeed, float deltaTime);

}  // namespace Vexo
