#pragma once
#include <optional>

#include "base/Fields.h"
#include "input/Press.h"

namespace engine {

// A window onto something larger: a finger pulls `content` along, which runs on a little and never leaves a
// gap. Put a Mask beside it.
class Scroll : public Pressable {
 public:
  Ref<Object> content;
  bool across = false, down = true;
  bool follows = true;  // the player may pull it
  Fields(content, across, down, follows)

  Vec2 Position() const;  // of the content, from where it begins; x to the left, y upwards
  Vec2 Farthest() const;  // its position at the end
  void ScrollTo(Vec2 position);
  void ScrollToEnd();
  bool IsMoving() const { return _finger || _speed.Length() > 1; }

  void Created() override;
  void Pressed(const Finger&) override;
  void Dragged(const Finger&) override;
  void Released(const Finger&, bool onIt) override;
  void Cancelled(const Finger&) override;
  bool TakesOver(const Finger&) override;
  void EachFrame(double seconds) override;

 private:
  Vec2 OnlyMine(Vec2 v) const { return {across ? v.x : 0, down ? v.y : 0}; }
  std::optional<int> _finger;  // that pulls it: of several the one that came last
  Vec2 _last, _speed;          // canvas units; speed in units a second
  double _lastAt = 0;
};

}  // namespace engine
