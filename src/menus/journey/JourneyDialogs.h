#pragma once
#include <string_view>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// A new journey has opened: its coast, its name as it stands on the map, and how long it stays. The first one
// has to be entered.
class JourneyOpenDialog : public NamedDialog {
 public:
  engine::Ref<engine::Image> banner, band;
  engine::Ref<engine::Label> caption, title, timeText;
  engine::Ref<engine::Object> closeButton;
  engine::Ref<engine::Button> goButton;
  Fields(banner, band, caption, title, timeText, closeButton, goButton)

  static constexpr bool staysWhenOpenedAgain = true;

  void Opened();
  bool Operate(std::string_view operation, std::string_view argument) override;  // "go"
};

// What a journey is, in a few pictures.
class JourneyIntroDialog : public NamedDialog {
 public:
  engine::Ref<engine::Object> closeButton;
  Fields(closeButton)

  static constexpr bool staysWhenOpenedAgain = true;

  void Opened(std::string_view word);  // "must_read": only its own button leads on
};

// A gift in large, with its name and what it is. The player may have to open it first.
class GiftDialog : public NamedDialog {
 public:
  engine::Ref<engine::Image> picture;
  engine::Ref<engine::Label> title, description;
  Fields(picture, title, description)

  static constexpr bool staysWhenOpenedAgain = true;

  void Opened(std::string_view gift);                                            // its number
  bool Operate(std::string_view operation, std::string_view argument) override;  // "open_gift"
};

}  // namespace game
