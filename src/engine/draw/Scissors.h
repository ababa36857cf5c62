#pragma once
#include <span>
#include <vector>

#include "draw/Corner.h"

namespace engine {

// Cuts triangles to the shapes of the masks that are open: a scrolled list ends at its frame, a light runs
// only over its block. What is cut needs no further care from the graphics chip, so a mask costs no draw
// call.
class Scissors {
 public:
  // Only what lies inside the polygon stays, until Close. It may be turned, and it may have hollows. It
  // mustn't cross itself.
  void Open(std::span<const Vec2> polygon);
  void Close();
  bool IsOpen() const { return !_masks.empty(); }

  // Adds what is left of the triangles to the other two lists; true when that is certainly all of them.
  bool Cut(std::span<const Corner> corners, std::span<const uint16_t> triangles,
           std::vector<Corner>& intoCorners, std::vector<uint32_t>& intoTriangles);

 private:
  // The side of a line on which a * x + b * y + c >= 0.
  struct Side {
    float a, b, c;
    float Of(Vec2 p) const { return a * p.x + b * p.y + c; }
  };
  struct Range {
    size_t first, count;
  };

  void AddPiece(std::span<const Vec2> hollowless);
  bool IsWholeInside(std::span<const Corner> corners) const;
  void CutPolygon(size_t mask);

  std::vector<Side> _sides;
  std::vector<Range> _pieces;  // without hollows, each a range of _sides
  std::vector<Range> _masks;   // each a range of _pieces
  std::vector<Vec2> _outline;  // of the mask that is being opened
  // The polygon that is being cut, one for each mask that it has still to pass.
  std::vector<std::vector<Corner>> _polygons;
  std::vector<Corner> _rest;
  std::vector<Corner>* _intoCorners = nullptr;
  std::vector<uint32_t>* _intoTriangles = nullptr;
};

}  // namespace engine
