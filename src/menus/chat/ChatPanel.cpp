#include "menus/chat/ChatPanel.h"

#include <algorithm>
#include <array>

#include "app/Tools.h"
#include "base/Clock.h"
#include "base/Strings.h"
#include "canvas/Label.h"
#include "canvas/Words.h"
#include "modes/collection/CollectionRegistry.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "scene/World.h"
#include "services/phone/BoardBanner.h"
#include "state/ModeOfPlay.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Object;
using engine::Trimmed;
using engine::Vec2;
using engine::Words;

namespace {

constexpr double answerSeconds = 0.2;
constexpr std::string_view welcome = "150007", welcomeWithoutVideos = "chat-welcome", taken = "150016";
constexpr std::string_view whereBadgesAre = "150011", howToWinOne = "badges-first";
struct Question {
  std::string_view asked, answer;
};
constexpr std::array<Question, 3> questions{
    {{"150008", "150009"}, {"150010", whereBadgesAre}, {"150012", "150013"}}};

}  // namespace

void ChatPanel::Opened(std::string_view entrance) {
  _entrance = entrance;
  Say(false, Words::Say(Ads::Get().HasVideos() ? welcome : welcomeWithoutVideos));
  if (ModeOfPlay::Current().HasBanner()) BoardBanner::Hide("chatting_room");
}

void ChatPanel::Destroyed() {
  if (!engine::World::IsQuitting() && ModeOfPlay::Current().HasBanner()) BoardBanner::ShowSoon();
}

void ChatPanel::EachFrame(double) {
  bool hasText = !Trimmed(input->Text()).empty();
  send->SetUsable(hasText);
  send->Owner().alpha = hasText ? 1 : 0.5f;
  // Of a long line the end is seen.
  constexpr float caretRoom = 10;
  Object& line = input->label->Owner();
  line.place.offset.x = std::min(line.Parent()->Size().x - input->label->TextSize().x - caretRoom, 0.f);
}

bool ChatPanel::Operate(std::string_view operation, std::string_view argument) {
  if (operation == "send") {
    Send();
  } else if (operation == "link") {
    AnswerQuestion(static_cast<size_t>(Tools::ParseInt(argument)));
  } else {
    return NamedDialog::Operate(operation, argument);
  }
  return true;
}

void ChatPanel::Send() {
  std::string text(Trimmed(input->Text()));
  if (text.empty()) return;
  Say(true, text);
  Reports::Get().Event("feedback_content", engine::Json::Object({{"param_feedback_content", text},
                                                                 {"feedback_location", _entrance}}));
  input->SetText("");
  Run(Answer(std::string(taken)));
}

void ChatPanel::AnswerQuestion(size_t question) {
  constexpr double doubleTap = 0.5;
  double now = engine::Clock::Unscaled();
  if (question >= questions.size() || now - _askedAt < doubleTap) return;
  _askedAt = now;
  Say(true, Words::Say(questions[question].asked));
  std::string_view answer = questions[question].answer;
  if (answer == whereBadgesAre && !CollectionRegistry::HasAny()) answer = howToWinOne;
  Run(Answer(std::string(answer)));
}

engine::Task<> ChatPanel::Answer(std::string id) {
  co_await engine::Seconds(answerSeconds);
  Say(false, Words::Say(id));
}

// The bubble is as large as its text, which wraps where it would become too wide.
void ChatPanel::Say(bool isPlayer, const std::string& text) {
  constexpr Vec2 border{120, 84};
  constexpr float highest = 6000, room = 4;
  Object* bubble = Object::Make(isPlayer ? rightBubble : leftBubble, &bubbles->Owner());
  if (!bubble) return;
  auto label = bubble->GetBelow<engine::Label>();
  label->Say(text);
  label->Owner().SetSize({maxTextWidth, highest});
  Vec2 size = label->TextSize() + Vec2{room, room};
  label->Owner().SetSize(size);
  label->Owner().Parent()->SetSize(size + border);
  bubble->SetSize({bubble->Size().x, std::max(bubble->Size().y, size.y + border.y)});

  bubbles->Arrange();
  view->ScrollToEnd();
  bubble->place.scale = {0.9f, 0.9f};
  // The end of a long line is in sight only when it has grown.
  Start(engine::Tween::Scale(*bubble, 1, 0.18f).With(engine::Ease::OutBack).Then([this] {
    view->ScrollToEnd();
  }));
}

}  // namespace game
