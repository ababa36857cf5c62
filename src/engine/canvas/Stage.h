#pragma once
#include <vector>

#include "base/Vec.h"

namespace engine {

class Graphic;
class Object;
class Painter;

// The screen and what stands on it. Objects are drawn in the order of the tree, later siblings on top; an
// object with an `order` above 0 leaves that row and is drawn above everything with a lower one; below 0 it
// is for roots only.
class Stage {
 public:
  static Vec2 Pixels();
  static void Resize(Vec2 pixels, float density = 0);
  static float Density();  // pixels per inch; 0 when unknown
  // What holes, corners and system bars leave free of the screen, in pixels.
  static Box SafeArea();
  static void SetSafeArea(Box area);

  static void Draw(Painter& painter);
  // What the player sees now fades while he sees already what comes: for all that would vanish at once.
  static void Dissolve();
  static double DissolvedAt();  // the last time, of Clock::Unscaled
  // What takes touches at this point of the screen, the topmost first.
  static std::vector<Graphic*> Hits(Vec2 point);
  // Above all of them the player sees something there that takes no touches any more: it is just leaving.
  static bool IsCovered(Vec2 point);
  static void Reset();
};

}  // namespace engine
