#pragma once
#include <optional>
#include <vector>

#include "board/neighbours/BlockTouchHandler.h"
#include "depth/Model.h"

namespace game {

// A block of glass, as the player sees and pushes it. In this game its colour follows its length. Places are
// in cells, from the lower left corner of the board.
class GlassBlock : public engine::Component, public IBlockTouchHandler {
 public:
  engine::Ref<engine::Model> glass, shadow;
  std::vector<engine::Color> colors;  // for each length
  Fields(glass, shadow, colors)

  void Become(const Block& block);  // stands at its cell then
  const Block& Data() const { return _block; }
  void SetCell(int cell);  // the record only; the object stays where it is
  static engine::Vec2 PlaceOf(const Block& block);

  void Land();  // gives way a little
  engine::Color Color() const { return glass ? glass->color : engine::Color(); }

  // --- the player's finger ---
  void OnPointerDown() override;
  void OnBeginDrag(engine::Vec2 finger) override;
  void OnDrag(engine::Vec2 offset) override;  // in cells
  void OnEndDrag() override;
  void OnPointerUp() override;
  void OnCancel() override;
  void RecordMove(const Move&) override {}  // these rounds aren't recorded

 private:
  struct Drag {
    engine::Vec2 rest;  // where the block stood when it began
    float left, right;  // how far it may go
    int moved = 0;      // whole cells
    bool isHeard = false;
  };
  void SlideTo(float x, float seconds);

  Block _block;
  std::optional<Drag> _drag;
};

}  // namespace game
