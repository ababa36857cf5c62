#pragma once

namespace OVF {

template <class TResult, class... T>
struct Messenger::AnswererOf : Answerer {
  std::function<engine::Task<TResult>(T...)> answer;
};

class Messenger::Pausing {
 public:
  explicit Pausing(Messenger& messenger) : _messenger(messenger) { messenger.Pause(); }
  Pausing(const Pausing&) = delete;
  ~Pausing() {
    if (_messenger) _messenger->Resume();
  }

 private:
  engine::Ref<Messenger> _messenger;
};

class Messenger::Counting {
 public:
  explicit Counting(Messenger& messenger) : _messenger(messenger) { ++messenger._asyncCounter; }
  Counting(const Counting&) = delete;
  ~Counting() {
    if (_messenger) --_messenger->_asyncCounter;
  }

 private:
  engine::Ref<Messenger> _messenger;
};

template <class... T>
SubscriptionHandle Messenger::Subscribe(std::string_view channel, std::type_identity_t<Handler<T...>> handler,
                                        int priority, engine::Object* owner) {
  auto subject = GetSubscriptionBase<T...>(channel);
  subject->Subscribe(handler, priority);
  return SubscriptionsOf(owner).Add([subject, handler] { subject->Remove(handler); });
}

template <class... T>
SubscriptionHandle Messenger::Subscribe(std::string_view channel,
                                        std::type_identity_t<AsyncHandler<T...>> handler, int priority,
                                        engine::Object* owner) {
  engine::Tasks& running = owner ? GetSubscriber(*owner).Running() : _running;
  auto kept = std::make_shared<AsyncHandler<T...>>(std::move(handler));
  Handler<T...> start = [this, &running, kept](const T&... value) {
    running.Start(Follow<T...>(kept, value...));
  };
  return Subscribe<T...>(channel, start, priority, owner);
}

template <class... T>
engine::Task<> Messenger::Follow(std::shared_ptr<AsyncHandler<T...>> handler, T... value) {
  Counting counting(*this);
  co_await (*handler)(std::move(value)...);
}

template <class... T>
int Messenger::PostAll(std::string_view channel, T... value) {
  auto subject = GetSubscriptionBase<T...>(channel);
  int listeners = subject->Count();
  Enqueue(CommandRunnerOf<T...>::Get(channel, std::move(subject), std::move(value)...));
  return listeners;
}

template <class TResult, class... T>
SubscriptionHandle Messenger::Register(
    std::string_view channel, std::type_identity_t<std::function<engine::Task<TResult>(T...)>> answer,
    engine::Object* owner) {
  auto answerer = std::make_shared<AnswererOf<TResult, T...>>();
  answerer->answer = std::move(answer);
  _asyncHandlers.insert_or_assign(std::string(channel), answerer);
  engine::Ref<Messenger> self(*this);
  return SubscriptionsOf(owner).Add([self, name = std::string(channel), answerer] {
    if (!self) return;
    auto found = self->_asyncHandlers.find(name);
    if (found != self->_asyncHandlers.end() && found->second == answerer) self->_asyncHandlers.erase(found);
  });
}

template <class TResult, class... T>
engine::Task<TResult> Messenger::Ask(std::string channel, bool now, T... value) {
  if (!now && Pending() > 0) co_await engine::Until([this] { return Pending() == 0; });
  auto found = _asyncHandlers.find(channel);
  auto answerer = found == _asyncHandlers.end()
                      ? nullptr
                      : std::dynamic_pointer_cast<AnswererOf<TResult, T...>>(found->second);
  if (!answerer) co_return TResult();
  std::optional<Pausing> pausing;
  if (now) pausing.emplace(*this);
  co_return co_await answerer->answer(std::move(value)...);
}

}  // namespace OVF
