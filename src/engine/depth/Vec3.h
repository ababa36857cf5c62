#pragma once
#include <cmath>

#include "base/Vec.h"

namespace engine {

// A place in depth: x and y as on the screen, z towards the player.
struct Vec3 {
  float x = 0, y = 0, z = 0;
  Vec2 Flat() const { return {x, y}; }
  friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vec3 operator*(Vec3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
  Vec3& operator+=(Vec3 b) { return *this = *this + b; }
  bool operator==(const Vec3&) const = default;
  float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

inline Vec3 Cross(Vec3 a, Vec3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

// How something is turned: where its own right, upper and front side point.
struct Turn {
  Vec3 right{1, 0, 0}, up{0, 1, 0}, front{0, 0, 1};

  Vec3 operator*(Vec3 v) const { return right * v.x + up * v.y + front * v.z; }
  Turn operator*(const Turn& o) const { return {*this * o.right, *this * o.up, *this * o.front}; }
  // By so many radians, anticlockwise for whom the axis points at. Its length is 1.
  static Turn About(Vec3 axis, float angle) {
    float s = std::sin(angle), c = std::cos(angle);
    auto turned = [&](Vec3 v) {
      float along = axis.x * v.x + axis.y * v.y + axis.z * v.z;
      return v * c + Cross(axis, v) * s + axis * (along * (1 - c));
    };
    return {turned({1, 0, 0}), turned({0, 1, 0}), turned({0, 0, 1})};
  }
};

}  // namespace engine
