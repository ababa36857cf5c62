#pragma once
#include <functional>
#include <map>
#include <string>

#include "buses/Message.h"
#include "scene/Component.h"
#include "scene/Object.h"

namespace game {

class AdventureGuideEff;

// The chest with a tool in it, beside the board for a short time, and what the player is told about both: the
// first chest, and each tool before it is used. Sits beside the board's view.
class ToolGuide : public engine::Component {
 public:
  void Started() override;

  // "desId" is the text's id and "name" the tool's; "curNums" and "maxNums" count the hammer's blows.
  using Parameters = std::map<std::string, std::string>;
  void ShowToolsGuide(const Parameters& parameters);
  void ShowBoxGuide();
  void CloseToolsGuide();
  void ShowBox(bool isShown);

 private:
  void TakeGameMessage(const Message& message);
  void TakeEffectMessage(const Message& message);
  AdventureGuideEff* MakeBubble(std::function<void()> closed);
  engine::Object* Board() const;  // what the effects lie on
  engine::Object* Box() const;
  void BoxGuideClosed(int step);

  engine::Ref<AdventureGuideEff> _bubble;
};

}  // namespace game
