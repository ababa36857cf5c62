#pragma once
#include <string_view>

#include "canvas/Label.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// A bubble with a few words that goes away by itself.
class Hover : public NamedDialog {
 public:
  engine::Ref<engine::Label> tmp;
  Fields(tmp)

  static constexpr bool staysWhenOpenedAgain = true;
  // Over `parent`, or in the middle of the screen.
  void Opened(std::string_view text, int seconds = 1, engine::Object* parent = nullptr);

 private:
  engine::Task<> DelayClose(int seconds);
};

}  // namespace game
