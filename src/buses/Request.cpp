#include "buses/Request.h"

#include <algorithm>
#include <vector>

#include "buses/CommandQueue.h"

namespace game {

namespace {

std::vector<Awaited*> waiting;  // in the order in which they asked

}  // namespace

Awaited::Awaited(const Wire& wire) : _wire(wire) { waiting.push_back(this); }
Awaited::~Awaited() { std::erase(waiting, this); }

void Awaited::Arrive(std::string_view channel, std::string_view command) {
  auto found = std::ranges::find_if(waiting, [&](const Awaited* who) {
    const Wire& wire = who->_wire;
    return !who->_hasCome && wire.answerChannel == channel &&
           (wire.answer == command || (!wire.yes.empty() && wire.yes == command));
  });
  if (found == waiting.end()) return engine::Log::Warning("Nobody awaits \"{}\"", command);
  (*found)->_hasCome = true;
  (*found)->_isYes = (*found)->_wire.yes == command;
}

void PostWired(const Wire& wire, std::any load, bool isAnswered) {
  Message message{std::string(wire.name), std::move(load), nullptr};
  if (!wire.answer.empty())
    message.reply = std::make_shared<Message::Reply>([&wire, isAnswered](bool isYes) {
      if (isAnswered) CommandQueue::Send(wire.answerChannel, isYes ? wire.yes : wire.answer);
    });
  MessageQueue::Bus().Post(wire.channel, std::move(message));
}

}  // namespace game
