#pragma once

namespace engine {
class Object;
}

namespace game {

// After some failures a bonus level of the journey can be skipped. The page on which it was lost makes room
// for a button beside the way on.
class SkipOffer {
 public:
  void Show(engine::Object& skipButton, engine::Object& wayOn, engine::Object& videoMark);
  void Take();      // the player has paid for it
  void PageGoes();  // who hasn't taken it by now has refused

 private:
  bool _isOpen = false;
};

}  // namespace game
