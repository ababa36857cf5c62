#pragma once
#include <vector>

#include "base/Vec.h"

namespace engine {

// A way across the canvas: what a pearl flies along, or the line that a map draws between its levels.
class Path {
 public:
  // Whether every stretch takes time by its length, or each the same.
  enum class Pace { ByLength, ByPoint };

  Path() = default;
  static Path Straight(std::vector<Vec2> points, Pace pace = Pace::ByLength);
  static Path Smooth(const std::vector<Vec2>& points);  // one curve through all of them
  // The first point, then for each piece two points that it bends towards and its end.
  static Path Bezier(const std::vector<Vec2>& points);

  Vec2 At(float share) const;  // 0 is its beginning, 1 its end
  const std::vector<Vec2>& Corners() const { return _corners; }
  const std::vector<float>& Shares() const { return _shares; }  // where each corner comes, 0 to 1
  bool IsEmpty() const { return _corners.size() < 2; }

 private:
  std::vector<Vec2> _corners;
  std::vector<float> _shares;
};

}  // namespace engine
