#pragma once
#include <functional>

#include "base/Fields.h"
#include "motion/Skeleton.h"
#include "scene/Object.h"

namespace game {

// The two flames below the lookout. They grow as the gull weakens and leap up when he is lost; rain puts them
// out.
class Flames : public engine::Component {
 public:
  engine::Ref<engine::Object> left, right;
  engine::Ref<engine::Skeleton> steam;
  Fields(left, right, steam)

  enum class Size { Weak, Medium, Strong, Leaping };
  void Become(Size size);
  void Duck();  // for a moment, under the water
  void GoOut(std::function<void()> gone);

 private:
  void Calm();
};

}  // namespace game
