#pragma once
#include <span>

#include "base/Answer.h"
#include "input/Press.h"
#include "screen/guide/GuideText.h"
#include "screen/guide/GuideVeil.h"
#include "screen/guide/SlidePointer.h"

namespace game {

// Kip explains something while the game waits: one thing is lit, the rest dimmed, and his bubble stands
// beside it. It serves one explanation and goes: with a tap when the player has read it, or when the slide
// that it asked for is made. It stands in the middle of the board.
class AdventureGuideEff : public engine::Pressable {
 public:
  engine::Ref<GuideVeil> guideMask;
  engine::Ref<SlidePointer> pointer;
  engine::Ref<GuideText> guideText;
  Fields(guideMask, pointer, guideText)

  void Created() override;
  void Destroyed() override { _closed.Done(); }
  void Released(const engine::Finger&, bool onIt) override;

  void SetDirectClose(bool isDirect) { _isDirectClose = isDirect; }  // nobody wants to know that it was read
  // Lights so many rows of the board and puts the bubble where its type belongs. A slide of two cells is
  // shown by the hand.
  void Light(std::span<const int> slide, bool withReadyRow, int litRows, const engine::Object* topBar);
  void MoveBubble(engine::Vec2 position) { guideText->Owner().SetPosition(position); }
  void TakeTouches(bool takes) { guideMask->catches = takes; }
  // The player taps to go on. Whoever waits for that gets his answer when the explanation goes, however it
  // goes.
  void AwaitTap(engine::Answer closed);
  void SetTextType(GuideText::Type type);

  void Close();

 private:
  void Leave();
  void ReportRead() const;
  float TextHeight(float litHeight, const engine::Object* topBar) const;

  bool _isDirectClose = false;
  engine::Answer _closed;
  GuideText::Type _type = GuideText::Type::Bottom;
};

}  // namespace game
