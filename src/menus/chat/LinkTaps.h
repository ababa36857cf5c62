#pragma once
#include "canvas/Label.h"
#include "input/Press.h"

namespace game {

// A text whose links can be tapped: asks the dialog for "link" and the link's number. Stands beside its
// Label.
class LinkTaps : public engine::Pressable {
 public:
  void Created() override;
  void Released(const engine::Finger& finger, bool onIt) override;
};

}  // namespace game
