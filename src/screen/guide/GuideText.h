#pragma once
#include <string_view>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "scene/Object.h"

namespace game {

// Kip and his bubble. It may point at what he talks about, and ask the player to tap when the round waits for
// that.
class GuideText : public engine::Component {
 public:
  // Where the bubble stands and what it points at: over the stack with a tail down to it, over the stack
  // without one, below the board's upper edge, below the score, or over the board.
  enum class Type { Bottom, Center, Above, Top, Tools };

  engine::Ref<engine::Object> topArrow, topTriangle, bottomArrow;
  engine::Ref<engine::Label> guideText;  // in a box in a box: both may be moved
  engine::Ref<engine::Object> continueText;
  engine::Ref<engine::Object> manPhoto;  // Kip ...
  engine::Ref<engine::Image> picture;    // ... and what may stand in his place
  Fields(topArrow, topTriangle, bottomArrow, guideText, continueText, manPhoto, picture)

  bool NeedTapContinue = false;
  bool CanClose = false;  // the player has had time to begin reading

  void Created() override;
  void SetType(Type type);
  void SetText(std::string_view id);
  void SetText(std::string_view id, std::span<const int> numbers);
  void SetGuidePhoto(const engine::Sprite* sprite);  // null: it stays as it is
  void PlayPhotoIdleAnim(std::string_view animation);
  void SetArrowPos(engine::Vec2 position, Type type);

 private:
  engine::Task<> AllowTap();
};

}  // namespace game
