#pragma once
#include <algorithm>
#include <cstdint>
#include <mutex>
#include <vector>

#include "base/Action.h"
#include "base/Failure.h"
#include "messaging/OrderedList.h"

namespace OVF {

// One named channel of a bus with everybody who listens to it. What it carries is fixed by its class.
class SubjectBase {
 public:
  virtual ~SubjectBase() = default;
  virtual int Count() const = 0;
};

template <class... Args>
class SubjectOf final : public SubjectBase {
 public:
  using Handler = engine::Action<Args...>;

  void Subscribe(Handler handler, int priority = 0) {
    std::lock_guard guard(_lock);
    uint64_t number = ++_lastNumber;
    size_t place = _actions.Add({std::move(handler), number}, priority);
    for (Round* round = _round; round; round = round->outer) {
      if (place > round->left) continue;
      ++round->left;
      if (priority <= round->priority) round->tooLate.push_back(number);
    }
  }

  void Remove(const Handler& handler) {
    std::lock_guard guard(_lock);
    auto place = _actions.Remove({handler});
    if (!place) return;
    for (Round* round = _round; round; round = round->outer)
      if (*place < round->left) --round->left;
  }

  int Count() const override {
    std::lock_guard guard(_lock);
    return static_cast<int>(_actions.Count());
  }

  // Calls everybody, lowest priority first, and counts those who didn't fail. Handlers may come and go
  // meanwhile: nobody is called twice, nobody after leaving, and newcomers only when their turn is yet to
  // come.
  int Publish(Args... args) {
    std::lock_guard guard(_lock);
    Round round(*this);
    int succeeded = 0;
    while (round.left > 0) {
      size_t place = --round.left;
      Listener listener = _actions[place];
      if (std::ranges::find(round.tooLate, listener.number) != round.tooLate.end()) continue;
      round.priority = _actions.GetValue(place);
      if (engine::Guarded([&] { listener.handler(args...); })) ++succeeded;
    }
    return succeeded;
  }

 private:
  struct Listener {
    Handler handler;
    uint64_t number = 0;
    bool operator==(const Listener& other) const { return handler == other.handler; }
  };

  // One message on its way through the list, which is walked from its end.
  struct Round {
    SubjectOf& subject;
    Round* outer;                    // a handler may publish on the channel that called it
    size_t left;                     // who is still to be called: the first `left` of the list
    int priority = Priority::FIRST;  // of the one being called
    std::vector<uint64_t> tooLate;   // newcomers who should have been called before
    explicit Round(SubjectOf& subject)
        : subject(subject), outer(subject._round), left(subject._actions.Count()) {
      subject._round = this;
    }
    ~Round() { subject._round = outer; }
  };

  mutable std::recursive_mutex _lock;
  OrderedList<Listener> _actions;
  Round* _round = nullptr;
  uint64_t _lastNumber = 0;
};

using SubjectNoParam = SubjectOf<>;
template <class T>
using Subject = SubjectOf<const T&>;

}  // namespace OVF
