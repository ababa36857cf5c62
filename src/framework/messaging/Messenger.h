#pragma once
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "base/Clock.h"
#include "base/Ref.h"
#include "base/Task.h"
#include "messaging/Carried.h"
#include "messaging/Channels.h"
#include "messaging/CommandRunner.h"
#include "messaging/MessageSubscriber.h"

namespace OVF {

// The bus from those who decide to those who show. A channel carries nothing or one value of one type:
//
//   messenger.Subscribe<int>("Score", {this, &Hud::ShowScore}, 0, &Owner());
//   messenger.Post("Score", 120);
//
// Send calls the listeners at once; Post delivers with the main thread's queue, in the order of posting,
// never inside the caller. A listener with an owner hears nothing more when the owner is destroyed. Beside
// its listeners a channel can have one who answers: Register and Exec.
class Messenger : public engine::Living {
 public:
  template <class... T>
  using Handler = engine::Action<const T&...>;
  template <class... T>
  using AsyncHandler = std::function<engine::Task<>(T...)>;

  Messenger();
  ~Messenger();

  // Lower priorities are called first, equal ones in the order of subscription.
  template <class... T>
  SubscriptionHandle Subscribe(std::string_view channel, std::type_identity_t<Handler<T...>> handler,
                               int priority = 0, engine::Object* owner = nullptr);
  // A listener that takes its time. It is started with each message, and nobody waits for it.
  template <class... T>
  SubscriptionHandle Subscribe(std::string_view channel, std::type_identity_t<AsyncHandler<T...>> handler,
                               int priority = 0, engine::Object* owner = nullptr);
  void RemoveSubscription(const SubscriptionHandle& subscription);  // forgets the handle, doesn't end it
  void ResetSubscriber(engine::Object& owner);  // ends everything that the owner listens to
  static MessageSubscriber& GetSubscriber(engine::Object& owner) {
    return owner.GetOrAdd<MessageSubscriber>();
  }

  // Both tell how many listen: those who heard it without failing, and those subscribed at the moment.
  int Send(std::string_view channel) { return GetSubscriptionBase<>(channel)->Publish(); }
  template <class T>
  int Send(std::string_view channel, const T& value) {
    return GetSubscriptionBase<Carried<T>>(channel)->Publish(value);
  }
  int Post(std::string_view channel) { return PostAll(channel); }
  template <class T>
  int Post(std::string_view channel, T value) {
    return PostAll<Carried<T>>(channel, std::move(value));
  }

  // The one who answers on a channel; a later one takes the place of an earlier.
  template <class TResult, class... T>
  SubscriptionHandle Register(std::string_view channel,
                              std::type_identity_t<std::function<engine::Task<TResult>(T...)>> answer,
                              engine::Object* owner = nullptr);
  // Asks him, and gives an empty result when there is none. Not before all posted messages are delivered; or
  // now, and then the messages wait until he has answered.
  template <class TResult>
  engine::Task<TResult> Exec(std::string channel, bool now = false) {
    return Ask<TResult>(std::move(channel), now);
  }
  template <class TResult, class T>
  engine::Task<TResult> Exec(std::string channel, T value, bool now = false) {
    return Ask<TResult, Carried<T>>(std::move(channel), now, std::move(value));
  }

  // Posted messages wait as long as there were more pauses than resumes.
  void Pause() { ++_pauseCount; }
  void Resume();
  int Pending() const { return static_cast<int>(_actionList.size()); }
  bool IsProcessing() const { return Pending() > 0 || _asyncCounter > 0; }
  engine::Task<> WaitFor();

  void Reset() { _channels.Clear(); }
  template <class... T>
  std::shared_ptr<SubjectOf<const T&...>> GetSubscriptionBase(std::string_view channel) {
    return _channels.Get<SubjectOf<const T&...>>(channel);
  }

 private:
  struct Answerer {
    virtual ~Answerer() = default;
  };
  template <class TResult, class... T>
  struct AnswererOf;
  class Pausing;
  class Counting;

  template <class... T>
  int PostAll(std::string_view channel, T... value);
  template <class... T>
  engine::Task<> Follow(std::shared_ptr<AsyncHandler<T...>> handler, T... value);
  template <class TResult, class... T>
  engine::Task<TResult> Ask(std::string channel, bool now, T... value);
  Subscriptions& SubscriptionsOf(engine::Object* owner);
  void Enqueue(std::unique_ptr<CommandRunner> runner);
  void ScheduleDelivery();
  void Deliver();

  Channels _channels{"Messenger", "message"};
  std::map<std::string, std::shared_ptr<Answerer>, std::less<>> _asyncHandlers;
  std::shared_ptr<Subscriptions> _subscribers = std::make_shared<Subscriptions>();
  std::deque<std::unique_ptr<CommandRunner>> _actionList;
  engine::Action<> _deliver{this, &Messenger::Deliver};
  int _pauseCount = 0;
  int _asyncCounter = 0;
  engine::Tasks _running;
};

}  // namespace OVF

#include "messaging/Messenger.inl"
