#pragma once
#include <string>

#include "services/dialogs/NamedDialog.h"

namespace game {

// What is in the chest: a card for each tool. The one that the player takes starts at once.
class ToolDialog : public NamedDialog {
 public:
  engine::Ref<engine::Object> cards;
  Fields(content, isNeedShowAnim, animType, cards)

  static constexpr bool staysWhenOpenedAgain = true;

  // By what it was opened, and out of which place of the screen it comes.
  void Opened(std::string_view trigger, engine::Vec2 from);
  bool Operate(std::string_view operation, std::string_view argument) override;  // "get" a tool, "close"

 private:
  void Grow(engine::Vec2 from);
  void ShowCards();
  void ReportOpening(std::string_view trigger) const;
  void Take(std::string_view tool);
  static std::string_view Entrance();
  static std::string_view Offer();

  std::string _trigger;
  bool _isDecided = false;
};

}  // namespace game
