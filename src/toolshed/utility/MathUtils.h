#pragma once
#include <cmath>

namespace game {

class MathUtils {
 public:
  static bool IsSameValue(float a, float b) { return std::abs(a - b) < closest; }
  static bool IsSameValue(double a, double b) { return std::abs(a - b) < closest; }

  // The same place, moved along one direction only.
  template <class Vector>
  static Vector SetX(Vector place, float x) {
    place.x = x;
    return place;
  }
  template <class Vector>
  static Vector SetY(Vector place, float y) {
    place.y = y;
    return place;
  }
  template <class Vector>
  static Vector SetZ(Vector place, float z) {
    place.z = z;
    return place;
  }

 private:
  static constexpr double closest = 0.0000001;
};

}  // namespace game
