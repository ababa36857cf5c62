#pragma once
#include <string>
#include <string_view>

#include "canvas/Line.h"
#include "controls/Scroll.h"
#include "controls/TextField.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// Kip answers three frequent questions and takes down whatever else the player wants to say. Nobody answers
// that in person, and the page doesn't promise it.
class ChatPanel : public NamedDialog {
 public:
  engine::Ref<engine::Scroll> view;
  engine::Ref<engine::Line> bubbles;
  engine::Ref<engine::TextField> input;
  engine::Ref<engine::Button> send;
  const engine::TemplateNode *leftBubble = nullptr, *rightBubble = nullptr;  // Kip's and the player's
  float maxTextWidth = 520;
  Fields(view, bubbles, input, send, leftBubble, rightBubble, maxTextWidth)

  static constexpr bool staysWhenOpenedAgain = true;
  void Opened(std::string_view entrance);
  void EachFrame(double) override;
  void Destroyed() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "send", "link"
  void Say(bool isPlayer, const std::string& text);                              // in a bubble

 private:
  void Send();
  void AnswerQuestion(size_t question);
  engine::Task<> Answer(std::string id);

  std::string _entrance;
  double _askedAt = -1;  // one of the frequent questions
};

}  // namespace game
