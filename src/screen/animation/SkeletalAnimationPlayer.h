#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "scene/Component.h"

namespace game {

// Plays the animations of the figure on its object and tells when one has been seen often enough.
class SkeletalAnimationPlayer : public engine::Component {
 public:
  struct How {
    bool isLoop = false;
    int loopCount = 0;                    // rounds until a loop counts as complete; 0: never
    bool callBackOnEachComplete = false;  // also after the rounds before that
    float repeatPlayStartTime = 0;        // the frame, of 30 a second, from which further rounds begin
    bool goesOnIfPlaying = false;         // a loop that is running already isn't started anew
    std::string skin = "default";
    std::function<void()> started, completed;
  };

  void Play(std::string_view animation, How how);
  void Stop();  // the figure goes out of sight
};

}  // namespace game
