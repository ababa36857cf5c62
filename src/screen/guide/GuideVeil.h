#pragma once
#include "canvas/Graphic.h"
#include "draw/Sprite.h"
#include "scene/Object.h"

namespace game {

// Dims the screen but for what the player has to look at: some rows of the board, the row that rises next, or
// both. Its object lies in the middle of the board.
class GuideVeil : public engine::Graphic {
 public:
  const engine::Sprite* edge = nullptr;    // the veil around a small hole; its borders are soft
  engine::Ref<engine::Object> readyLight;  // a frame that pulses around the row that rises next
  Fields(edge, readyLight, color, catches)

  static constexpr int stackHeight = -1, wholeScreen = -2;  // where a number of rows is asked for
  void LightRows(int rows, bool withReadyRow);              // from the board's ground up
  void Light(engine::Box place) { _light = place; }
  void LightAll();  // nothing is dimmed
  // An explanation has been read: its veil lifts, and it is gone.
  static void Lift(engine::Object& explanation);

  bool Hits(engine::Vec2) const override { return true; }  // a veil that takes touches takes them all
  void Draw(engine::Painter& painter, const engine::Transform& at, float alpha) override;

 private:
  engine::Box _light;  // without a size all is dimmed
};

}  // namespace game
