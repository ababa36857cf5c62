#include "buses/Request.h"

#include <algorithm>
#include <vector>

#include "buses/CommandQueue.h"

namespace game {

namespace {

std::vector<Awaited*> waiting;  // in the order in which they asked
int64_t asked = 0;

struct AnswerFor {
  int64_t number;  // of who has asked
};

bool IsAnswer(const Wire& wire, std::string_view channel, std::string_view command) {
  return wire.answerChannel == channel &&
         (wire.answer == command || (!wire.yes.empty() && wire.yes == command));
}

}  // namespace

Awaited::Awaited(const Wire& wire) : _wire(wire), _number(++asked) { waiting.push_back(this); }
Awaited::~Awaited() { std::erase(waiting, this); }

const Awaited* Awaited::Longest(std::string_view channel, std::string_view answer) {
  auto found = std::ranges::find_if(
      waiting, [&](const Awaited* who) { return !who->_hasCome && IsAnswer(who->_wire, channel, answer); });
  return found == waiting.end() ? nullptr : *found;
}

void Awaited::Arrive(std::string_view channel, const Command& command) {
  auto isFor = [&, answer = command.Get<AnswerFor>()](const Awaited* who) {
    return !who->_hasCome &&
           (answer ? who->_number == answer->number : IsAnswer(who->_wire, channel, command.name));
  };
  auto found = std::ranges::find_if(waiting, isFor);
  if (found != waiting.end()) {
    (*found)->_hasCome = true;
    (*found)->_isYes = (*found)->_wire.yes == command.name;
  } else if (!command.Get<AnswerFor>()) {
    engine::Log::Warning("Nobody awaits \"{}\"", command.name);
  }
}

void PostWired(const Wire& wire, std::any load, bool isAnswered, const Awaited* who) {
  Message message{std::string(wire.name), std::move(load), nullptr};
  if (!wire.answer.empty()) {
    if (!who) who = Awaited::Longest(wire.answerChannel, wire.answer);
    std::any asker = who ? std::any(AnswerFor{who->_number}) : std::any();
    message.reply = std::make_shared<Message::Reply>([&wire, isAnswered, asker](bool isYes) {
      if (isAnswered) CommandQueue::Send(wire.answerChannel, isYes ? wire.yes : wire.answer, asker);
    });
  }
  MessageQueue::Bus().Post(wire.channel, std::move(message));
}

}  // namespace game
