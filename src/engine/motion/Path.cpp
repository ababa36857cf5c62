/*
 * Turns points into a line of corners and finds the place at a share of the way. Smooth makes
 * Bezier pieces, Bezier cuts them into short straight ones, and Straight gives each corner its
 * share, which At searches.
 */
#include "motion/Path.h"

#include <algorithm>

namespace engine {

namespace {

constexpr int stretches = 10;  // that a curve between two points is made of

Vec2 OnBezier(Vec2 a, Vec2 b, Vec2 c, Vec2 d, float t) {
  float u = 1 - t;
  return a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + d * (t * t * t);
}

}  // namespace

Path Path::Straight(std::vector<Vec2> points, Pace pace) {
  Path path;
  path._corners = std::move(points);
  float passed = 0;
  for (size_t i = 0; i < path._corners.size(); ++i) {
    if (i > 0) passed += pace == Pace::ByPoint ? 1 : (path._corners[i] - path._corners[i - 1]).Length();
    path._shares.push_back(passed);
  }
  // Corners (0,0), (3,0), (3,1) get 0, 0.75, 1 by length, or 0, 0.5, 1 by point. If all points
  // coincide, every share is 0.
  for (float& share : path._shares) share = passed > 0 ? share / passed : 0;
  return path;
}

// Each point is passed in the direction from the one before it to the one after it.
Path Path::Smooth(const std::vector<Vec2>& points) {
  if (points.size() < 3) return Straight(points);
  std::vector<Vec2> pieces{points.front()};
  for (size_t i = 0; i + 1 < points.size(); ++i) {
    Vec2 from = points[i], to = points[i + 1];
    Vec2 before = points[i > 0 ? i - 1 : 0], after = points[std::min(i + 2, points.size() - 1)];
    // A sixth of the way between the neighbours puts the two control points on the wanted
    // direction. At both ends the end point serves as its own neighbour.
    pieces.insert(pieces.end(), {from + (to - before) / 6, to - (after - from) / 6, to});
  }
  return Bezier(pieces);
}

Path Path::Bezier(const std::vector<Vec2>& points) {
  std::vector<Vec2> corners;
  if (!points.empty()) corners.push_back(points.front());
  // Each piece starts at the end of the one before, so steps begin at 1 to avoid double corners.
  // Points left over that don't fill a piece are ignored.
  for (size_t i = 0; i + 3 < points.size(); i += 3)
    for (int step = 1; step <= stretches; ++step)
      corners.push_back(OnBezier(points[i], points[i + 1], points[i + 2], points[i + 3],
                                 static_cast<float>(step) / stretches));
  return Straight(std::move(corners));
}

Vec2 Path::At(float share) const {
  if (IsEmpty()) return _corners.empty() ? Vec2() : _corners[0];
  size_t next = static_cast<size_t>(std::ranges::upper_bound(_shares, share) - _shares.begin());
  // Keeps a piece on either side of any share, so 0 or less uses the first and 1 or more the last.
  // With shares 0, 0.75, 1, a share of 0.9 lies 0.6 along the second piece.
  next = std::clamp<size_t>(next, 1, _corners.size() - 1);
  float from = _shares[next - 1], to = _shares[next];
  float part = to > from ? (share - from) / (to - from) : 1;  // beyond both ends it goes on straight
  return Mix(_corners[next - 1], _corners[next], part);
}

}  // namespace engine
