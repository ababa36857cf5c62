#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "base/Vec.h"
#include "draw/Sprite.h"
#include "draw/Text.h"

namespace engine {

struct Eye;
struct SolidPicture;

enum class Blend { Normal, Additive };

// A look that the plain shader doesn't have: a shine running over a picture, another hue, grey. Values are
// set by name; a picture without material costs no extra draw call.
struct Material {
  std::string look;  // "shine", "hue", "grey", "fill" ...: a shader in content/shaders/
  std::vector<std::pair<std::string, float>> values;
  Color color;
  void Set(std::string_view name, float value);
  float Get(std::string_view name) const;
};

struct Vertex {
  Vec2 at, uv;
  Color color;
};

// Draws one frame of the canvas. Everything is given in the space of `at`, canvas units with y up, and comes
// out in the order of the calls. The painter gathers neighbours into one draw call wherever pages and looks
// allow it.
class Painter {
 public:
  virtual ~Painter() = default;

  // A picture stretched over `where`; with a slice its borders keep their size.
  virtual void Picture(const Transform& at, Box where, const Sprite& sprite, Color color,
                       Blend blend = Blend::Normal, const Material* material = nullptr) = 0;
  // Only a share of the picture, grown from one side or around its middle like a clock's hand.
  enum class Fill { Left, Right, Bottom, Top, Clock };
  virtual void PartOfPicture(const Transform& at, Box where, const Sprite& sprite, Color color, Fill from,
                             float share) = 0;
  virtual void Rectangle(const Transform& at, Box where, Color color) = 0;
  virtual void Text(const Transform& at, const TextLines& lines, Color tint) = 0;
  // Triangles of one's own. uv runs from 0 to 1 over the sprite; without a sprite they are plain coloured.
  virtual void Mesh(const Transform& at, std::span<const Vertex> vertices,
                    std::span<const uint16_t> triangles, const Sprite* sprite, Blend blend = Blend::Normal,
                    const Material* material = nullptr) = 0;

  // Until the matching EndMask only what lies inside is drawn. Masks may be nested.
  virtual void MaskBox(const Transform& at, Box inside) = 0;
  virtual void MaskShape(const Transform& at, std::span<const Vec2> polygon) = 0;
  virtual void MaskPicture(const Transform& at, Box where, const Sprite& sprite) = 0;
  virtual void EndMask() = 0;

  // Until EndSpace what is solid is seen by this eye; `at` leads from the space's plane. One at a time.
  virtual void BeginSpace(const Transform& at, const Eye& eye) = 0;
  virtual void Solid(const Transform& at, const SolidPicture& solid) = 0;
  virtual void EndSpace() = 0;
};

}  // namespace engine
