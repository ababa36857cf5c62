#pragma once
#include "scene/Component.h"

namespace game {

class EffectStage;

// Something that shines, bursts or warns on the board. Each kind is a class of its own, and nobody has to
// know them all: whoever has something to show asks the stage for its effect, which is made when it is first
// wanted.
//
//   Effects().Get<DeadWarning>().Show();
//
// It decides nothing: the round and the board's view say what there is to show.
class Effect : public engine::Component {
 protected:
  EffectStage& Stage() const;
};

}  // namespace game
