#pragma once
#include <string_view>

#include "base/Random.h"
#include "board/neighbours/BoardScreen.h"
#include "motion/Skeleton.h"

namespace game {

// The mascot beside the board. He breathes and looks about, and reacts to what happens; while he jumps for
// joy nothing else interests him.
class Mascot : public engine::Component {
 public:
  void Started() override;
  void React(MascotFeeling feeling);

 private:
  void Play(std::string_view animation);
  void ShowIdle();

  engine::Random _dice{1};  // his own: what he does must never change how a round goes
  int _idles = 0;
  bool _isExcited = false;
};

}  // namespace game
