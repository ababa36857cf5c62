#pragma once
#include "canvas/Label.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// The player learns that his progress would be gone with the game, and what he can do about it.
class NothingKeptDialog : public NamedDialog {
 public:
  engine::Ref<engine::Label> text;
  Fields(content, isNeedShowAnim, animType, text)

  // "full": there is no room; "locked": the game may not write there.
  void Opened(std::string_view why) { text->SayWords(why == "locked" ? "not-kept-locked" : "not-kept-more"); }
};

}  // namespace game
