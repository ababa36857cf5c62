#pragma once
#include <string_view>

#include "base/Random.h"
#include "motion/Skeleton.h"

namespace game {

// The mascot beside the board. He breathes and looks about, and reacts to what happens; while he jumps for
// joy nothing else interests him.
class Mascot : public engine::Component {
 public:
  void Started() override { StartShow(); }

  void StartShow();
  void ShowKun() { Play("kun"); }  // somebody is stuck
  void ShowNewBest() { Play("newbest"); }
  void ShowJuSang() { Play("jusang"); }    // the round is lost
  void ShowWorried() { Play("worried"); }  // the blocks are near the tide line
  void ShowXingFen();                      // a great combo
  void React(std::string_view name);

 private:
  void Play(std::string_view animation);
  void ShowIdle();

  engine::Random _dice{1};  // his own: what he does must never change how a round goes
  int _idles = 0;
  bool _isExcited = false;
};

}  // namespace game
