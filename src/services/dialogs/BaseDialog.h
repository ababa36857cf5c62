#pragma once
#include <functional>
#include <span>
#include <string_view>

#include "base/Answer.h"
#include "base/Fields.h"
#include "controls/Button.h"
#include "scene/Object.h"

namespace game {

// How a dialog appears: with a small bounce, growing, or flying out of the button that opened it.
enum class AnimTypeEnum { Default, Small2Big, ScaleMove };
std::span<const std::string_view> NamesOf(AnimTypeEnum);

// How a screen that lies over the game comes and goes; NamedDialog is the one to derive from. Its template
// stands in content/templates/ and names the panel that moves as `content`. A template whose Animator has a
// clip "close" leaves with it.
class BaseDialog : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Object> content;
  bool isNeedShowAnim = false;
  AnimTypeEnum animType = AnimTypeEnum::Default;
  Fields(content, isNeedShowAnim, animType)
  engine::Answer over;     // whoever opened it waits for this; it is sent when the dialog goes, if not before
  bool isClosing = false;  // it is still seen, but another may open in its place

  // What it is told when it opens. A dialog that wants to know something has an Opened of its own, whose
  // arguments whoever opens it must bring; with one text, or none, it opens by name as well.
  void Opened() {}

  virtual void PlayShowAnim();
  virtual void PlayCloseAnim(std::function<void()> closed);

  void PlayAnimSmall2Big();
  void PlayDefaultAnim();
  void PlayMoveScaleAnim(engine::Vec2 startPos, engine::Vec2 endPos);
  void PlayMoveScaleAnim(engine::Object* startObj, engine::Vec2 endPos);  // out of that object

  bool Operate(std::string_view, std::string_view) override { return false; }

 private:
  void FlyIn(engine::Vec2 from, float scale, engine::Vec2 to, float seconds);
};

}  // namespace game
