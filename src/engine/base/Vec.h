/*
 * Small value types for 2D geometry and colour, computed in floats. Transforms chain from right to
 * left: in `outer * inner` a point passes through inner first, so a parent's transform stands on
 * the left. Equality is exact, without a tolerance.
 */
#pragma once
#include <cmath>
#include <cstdint>

namespace engine {

struct Vec2 {
  float x = 0, y = 0;
  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vec2 operator*(Vec2 a, float k) { return {a.x * k, a.y * k}; }
  friend Vec2 operator/(Vec2 a, Vec2 b) { return {a.x / b.x, a.y / b.y}; }
  friend Vec2 operator/(Vec2 a, float k) { return {a.x / k, a.y / k}; }
  Vec2& operator+=(Vec2 b) { return *this = *this + b; }
  Vec2& operator-=(Vec2 b) { return *this = *this - b; }
  bool operator==(const Vec2&) const = default;
  float Length() const { return std::hypot(x, y); }
};

// `t` isn't clamped: Mix(2, 6, 0.5) is 4, and Mix(2, 6, 1.5) is 8.
inline float Mix(float a, float b, float t) { return a + (b - a) * t; }
inline Vec2 Mix(Vec2 a, Vec2 b, float t) { return {Mix(a.x, b.x, t), Mix(a.y, b.y, t)}; }

// A box with y upwards: `min` is its lower left corner.
struct Box {
  Vec2 min, size;
  Vec2 Max() const { return min + size; }
  Vec2 Center() const { return min + size * 0.5f; }
  bool Contains(Vec2 p) const {
    // All four edges count as inside, so two boxes that touch both contain a point on their common
    // edge.
    return p.x >= min.x && p.y >= min.y && p.x <= min.x + size.x && p.y <= min.y + size.y;
  }
  bool operator==(const Box&) const = default;
};

// Straight (not premultiplied) colour, each part from 0 to 1.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  bool operator==(const Color&) const = default;
  friend Color operator*(Color p, Color q) { return {p.r * q.r, p.g * q.g, p.b * q.b, p.a * q.a}; }
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

inline Color Mix(Color a, Color b, float t) {
  return {Mix(a.r, b.r, t), Mix(a.g, b.g, t), Mix(a.b, b.b, t), Mix(a.a, b.a, t)};
}

// Where one space lies in another: x' = a x + c y + dx, y' = b x + d y + dy.
struct Transform {
  float a = 1, b = 0, c = 0, d = 1, dx = 0, dy = 0;

  Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + dx, b * p.x + d * p.y + dy}; }
  Transform operator*(const Transform& o) const {
    return {a * o.a + c * o.b, b * o.a + d * o.b,        a * o.c + c * o.d,
            b * o.c + d * o.d, a * o.dx + c * o.dy + dx, b * o.dx + d * o.dy + dy};
  }
  // The determinant is 0 when a scale is 0; ask this before Inverse, which divides by it.
  bool CanInvert() const { return std::abs(a * d - b * c) > 1e-12f; }
  Transform Inverse() const {
    float k = 1 / (a * d - b * c);
    // Scale 2 moved by (10, 0) gives k = 0.25, a = 0.5 and dx = -5: x = 12 goes back to 1.
    return {d * k, -b * k, -c * k, a * k, (c * dy - d * dx) * k, (b * dx - a * dy) * k};
  }
  // Scaled, then turned by degrees anticlockwise, then moved.
  static Transform Of(Vec2 at, float degrees, Vec2 scale) {
    if (degrees == 0) return {scale.x, 0, 0, scale.y, at.x, at.y};
    float turn = degrees * 0.017453292519943295f, s = std::sin(turn), k = std::cos(turn);
    // Each scale multiplies a whole column, which puts it before the turn: 90 degrees with scale
    // (2, 1) takes (1, 0) to about (0, 2), then adds `at`.
    return {k * scale.x, s * scale.x, -s * scale.y, k * scale.y, at.x, at.y};
  }
};

}  // namespace engine
