#pragma once
#include <functional>
#include <string_view>

#include "scene/Component.h"

namespace game {

// Plays the clips of its object's Animator for callers who always want the same thing done at a clip's end:
// what was asked for last holds for the clips that are played without a word about it.
class ClipPlayer : public engine::Component {
 public:
  void Play(std::string_view animName, std::function<void()> action = nullptr);

 private:
  std::function<void()> _callBack;
};

}  // namespace game
