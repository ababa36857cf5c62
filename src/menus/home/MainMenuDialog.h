#pragma once
#include <string_view>

#include "services/dialogs/NamedDialog.h"

namespace game {

// Another way to choose a mode: all of them one below the other, each with its state. Who has won something
// finds the collection here too.
class MainMenuDialog : public NamedDialog {
 public:
  engine::Ref<engine::Object> collectionTab;
  Fields(collectionTab)

  void Created() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "back", "collection"
};

}  // namespace game
