#pragma once
#include <any>
#include <concepts>
#include <memory>
#include <utility>

#include "base/Answer.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "base/Task.h"
#include "base/TypeName.h"
#include "buses/Commands.h"
#include "buses/MessageQueue.h"

namespace game {

// Everything that the round says to its screen is a type, which knows its way there and back:
//
//   struct FallBlocks {
//     static constexpr Wire wire = BlocksWire("BlocksFallStart", "BlocksFallEnd");
//     std::vector<rules::Fall> falls;
//   };
//
// The round asks, and goes on when it has been shown:
//
//   co_await Ask(FallBlocks{falls});
//
// The screen shows it and lets the answer go:
//
//   On<FallBlocks>(Owner(), [this](const FallBlocks& request, Answer answer) { ... });
//
// The answer is sent when its last copy goes, so a screen that fails costs one effect and never the round.
// Who only watches takes the request alone, and leaves the answer to whoever shows it.
// What nobody hears is answered at once; that, a message with a wrong load and an answer that nobody awaits
// stand in the log.
struct Wire {
  std::string_view channel, name;          // to the screen
  std::string_view answerChannel, answer;  // and back; without an answer nobody waits
  std::string_view yes;                    // comes instead when an offer is taken
};
constexpr Wire BlocksWire(std::string_view name, std::string_view answer = "") {
  return {BlocksMessage::Channel, name, BlocksCommand::Channel, answer, ""};
}
constexpr Wire EffectWire(std::string_view name, std::string_view answer = "") {
  return {EffectMessage::Channel, name, EffectCommand::Channel, answer, ""};
}
constexpr Wire GameWire(std::string_view name, std::string_view answer = "", std::string_view yes = "") {
  return {GameMessage::Channel, name, GameCommand::Channel, answer, yes};
}

template <class T>
concept Wired = std::same_as<decltype(T::wire), const Wire>;
template <class T>
concept Notice = Wired<T> && T::wire.answer.empty();
template <class T>
concept Request = Wired<T> && !T::wire.answer.empty();
template <class T>
concept Offer = Request<T> && !T::wire.yes.empty();

// The answer to an offer: no, unless somebody says yes before it goes.
class Choice {
 public:
  explicit Choice(const Message& offer) : _answer(offer.TakeAnswer(_isYes)) {}
  void Yes() { *_isYes = true; }

 private:
  std::shared_ptr<bool> _isYes = std::make_shared<bool>(false);
  engine::Answer _answer;
};

// Somebody in the round who waits for an answer. What comes for somebody who has gone, because the player has
// begun another round, is for nobody else.
class Awaited {
 public:
  explicit Awaited(const Wire& wire);
  ~Awaited();
  Awaited(const Awaited&) = delete;
  engine::ConditionWait Arrival() {
    return engine::Until([this] { return _hasCome; });
  }
  bool IsYes() const { return _isYes; }

  // Gives it to whoever has asked; one that says nothing of that, to whoever has waited longest. The log
  // names one that nobody awaits.
  static void Arrive(std::string_view channel, const Command& command);

 private:
  friend void PostWired(const Wire& wire, std::any load, bool isAnswered, const Awaited* who);
  static const Awaited* Longest(std::string_view channel, std::string_view answer);

  const Wire& _wire;
  const int64_t _number;
  bool _hasCome = false, _isYes = false;
};

// Without anybody who has asked himself, the answer is for whoever waits for it now.
void PostWired(const Wire& wire, std::any load, bool isAnswered, const Awaited* who = nullptr);

template <Notice T>
void Tell(T notice) {
  PostWired(T::wire, std::move(notice), false);
}

// For a request whose answer somebody else awaits. It may say itself that this one needs none.
template <Request T>
void Post(T request, const Awaited* who = nullptr) {
  bool isAnswered = true;
  if constexpr (requires { request.IsAnswered(); }) isAnswered = request.IsAnswered();
  PostWired(T::wire, std::move(request), isAnswered, who);
}

template <Request T>
engine::Task<> Ask(T request) {
  Awaited answer(T::wire);
  Post(std::move(request), &answer);
  co_await answer.Arrival();
}

// True when the player has taken it.
template <Offer T>
engine::Task<bool> Propose(T offer) {
  Awaited answer(T::wire);
  Post(std::move(offer), &answer);
  co_await answer.Arrival();
  co_return answer.IsYes();
}

// The owner hears nothing more when it is destroyed, and nothing that was said before it was there: a round
// that the player leaves may still have something to say when the next screen opens.
template <Wired T, class Handler>
OVF::SubscriptionHandle On(engine::Object& owner, Handler handler) {
  auto take = [handler = std::move(handler), since = engine::Clock::Frame()](const Message& message) {
    if (message.name != T::wire.name) return;
    if (message.said < since) return void(message.TakeAnswer());
    const T* load = message.Get<T>();
    if constexpr (std::is_empty_v<T>) {  // its name says everything
      static constexpr T nothing;
      load = &nothing;
    }
    if (!load)
      return engine::Log::Error("\"{}\" carries something else than {}", message.name, engine::TypeName<T>());
    if constexpr (std::invocable<const Handler&, const T&>) {
      handler(*load);
    } else if constexpr (Offer<T>) {
      handler(*load, Choice(message));
    } else {
      handler(*load, message.TakeAnswer());
    }
  };
  return MessageQueue::Bus().Subscribe<Message>(T::wire.channel,
                                                engine::Action<const Message&>(std::move(take)), 0, &owner);
}

}  // namespace game
