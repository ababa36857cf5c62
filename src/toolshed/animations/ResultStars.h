#pragma once
#include <functional>
#include <vector>

#include "base/Fields.h"
#include "motion/Animator.h"

namespace game {

// Up to three stars for a finished game. They spring up one after the other.
class ResultStars : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Animator>> stars;  // each with a clip "star"
  Fields(stars)

  void SetEndCallback(std::function<void()> act) { _endCallback = std::move(act); }
  void ShowStarEff(int starNum);

 private:
  std::function<void()> _endCallback;
};

}  // namespace game
