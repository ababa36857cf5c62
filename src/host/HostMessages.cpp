#include "host/HostMessages.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "app/Resets.h"
#include "base/Log.h"
#include "scene/World.h"

namespace game {

namespace {

struct Message {
  std::string object, name, text;
};
std::vector<Message> waiting;

void Deliver(double) {
  for (auto& message : std::exchange(waiting, {})) {
    engine::Object* object = engine::Object::Find(message.object);
    HostListener* listener = object ? object->Get<HostListener>() : nullptr;
    if (!listener) {
      waiting.push_back(std::move(message));
      continue;
    }
    try {
      listener->Hear(message.name, message.text);
    } catch (const std::exception& problem) {
      engine::Log::Error("{} {} {}: {}", message.object, message.name, message.text, problem.what());
    }
  }
}

}  // namespace

void HostMessages::Send(std::string_view object, std::string_view message, std::string_view text) {
  engine::World::Attend(engine::World::Moment::Begin, &Deliver);
  Resets::Add(&Reset);
  waiting.push_back({std::string(object), std::string(message), std::string(text)});
}

bool HostMessages::IsWaiting(std::string_view object, std::string_view message) {
  return std::ranges::any_of(waiting,
                             [&](const Message& one) { return one.object == object && one.name == message; });
}

void HostMessages::Reset() { waiting.clear(); }

}  // namespace game
