#pragma once
#include <string>
#include <string_view>

#include "controls/Button.h"

namespace game {

// One thing that the player can switch on and off. The whole line can be tapped: it asks the dialog for
// "music_open" or "music_close", and the dialog tells it how things stand then.
class SwitchLine : public engine::Component, public engine::Operator {
 public:
  std::string command;                    // "music"
  engine::Ref<engine::Object> lit, knob;  // the track as it looks when on; what slides over it
  Fields(command, lit, knob)

  void ShowState(bool isOn);
  bool Operate(std::string_view operation, std::string_view argument) override;  // "switch"

 private:
  void Place(float share);
  bool _isOn = false, _isKnown = false;
  float _share = 0;
  int _sliding = 0;
};

}  // namespace game
