#pragma once
#include <string_view>

#include "canvas/Label.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// A bubble with a few words that goes away by itself.
class Hover : public NamedDialog {
 public:
  engine::Ref<engine::Label> tmp;
  Fields(dialog, tmp)

  void ShowText(std::string_view text, int seconds);
  void SetParentPosition(engine::Object* parent);  // null: it stays in the middle of the screen

 private:
  engine::Task<> DelayClose(int seconds);
};

}  // namespace game
