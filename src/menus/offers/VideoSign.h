#pragma once
#include <string>

#include "canvas/Image.h"

namespace game {

// On the label of a button whose offer costs a video: says so, with a picture and in other words. Where there
// are no videos the button stays as it is, a gift's.
class VideoSign : public engine::Component {
 public:
  std::string words;  // instead of the label's own
  engine::Ref<engine::Image> icon;
  Fields(words, icon)

  void Created() override;
};

}  // namespace game
