#pragma once
#include <string_view>

#include "canvas/Label.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// One theme, as large as the screen: to look at, to take as a reward, or to lay it behind the board. Whoever
// opens it by name says which and what for: "510003 Select".
class BackGroundSelectionDialog : public NamedDialog {
 public:
  // Guide: the journey that brings it can be played. Collect: it has just been won. Select: it is the
  // player's. Preview: not yet.
  enum class Purpose { None, Guide, Collect, Select, Preview };

  engine::Ref<engine::Object> selection, common, guide;  // two buttons; one; what is said about it
  engine::Ref<engine::Label> commonText, nameText;
  engine::Ref<engine::Object> background;  // the theme becomes its first child
  Fields(content, isNeedShowAnim, animType, selection, common, guide, commonText, nameText, background)

  static constexpr bool staysWhenOpenedAgain = true;

  void Opened(std::string_view told);
  void Opened(int theme, Purpose purpose);
  // "select", "common", "close"
  bool Operate(std::string_view operation, std::string_view argument) override;

 private:
  void Select() const;
  int _theme = 0;
  Purpose _purpose = Purpose::None;
};

}  // namespace game
