#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "base/Fields.h"
#include "canvas/Mask.h"

namespace game {

// Plays the animations of the figure on its object and tells when one has been seen often enough. A figure
// that looks out of something, a window or a shell, can lend its outline to a mask, so that others are seen
// there too.
class SkeletalAnimationPlayer : public engine::Component {
 public:
  engine::Ref<engine::Mask> mask;
  Fields(mask)

  struct How {
    bool isLoop = false;
    int loopCount = 0;                    // rounds until a loop counts as complete; 0: never
    bool callBackOnEachComplete = false;  // also after the rounds before that
    float repeatPlayStartTime = 0;        // the frame, of 30 a second, from which further rounds begin
    bool goesOnIfPlaying = false;         // a loop that is running already isn't started anew
    bool useSelfClip = false;             // the mask is left alone
    std::string skin = "default";
    std::function<void()> started, completed;
  };

  void Play(std::string_view animation, How how);
  void Stop();  // the figure goes out of sight
};

}  // namespace game
