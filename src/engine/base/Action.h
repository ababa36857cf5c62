#pragma once
#include <concepts>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "base/Ref.h"

namespace engine {

// What an action can call: it answers nothing, so that no result (a task above all) is dropped unseen.
template <class Function, class... Args>
concept ReturnsNothing =
    std::invocable<Function, Args...> && std::is_void_v<std::invoke_result_t<Function, Args...>>;
template <class Target, class Method, class... Args>
concept MethodOf = std::is_member_function_pointer_v<Method> && ReturnsNothing<Method, Target&, Args...>;

// A callback that can be recognised again, so that whoever was added can be removed. Two are equal when they
// call the same method of the same object or the same plain function, or when one is a copy of the other:
//
//   bus.Subscribe<int>("Score", {this, &Hud::ShowScore});
//
// The method of something living (an object, a component) is no longer called once that is destroyed; such an
// action belongs to the main thread. A shared object is kept alive by its action.
template <class... Args>
class Action {
 public:
  Action() = default;
  Action(std::nullptr_t) {}

  template <class Target, class Method>
  requires MethodOf<Target, Method, Args...> Action(Target* target, Method method)
      : _callee(std::make_shared<Bound<Target*, Method>>(target, method)) {}

  template <class Target, class Method>
  requires MethodOf<Target, Method, Args...> Action(std::shared_ptr<Target> target, Method method)
      : _callee(std::make_shared<Bound<std::shared_ptr<Target>, Method>>(std::move(target), method)) {}

  template <class Function>
  requires(!std::derived_from<std::remove_cvref_t<Function>, Action>) &&
      ReturnsNothing<std::decay_t<Function>&, Args...> Action(Function&& function) {
    if constexpr (requires { function == nullptr; })
      if (function == nullptr) return;
    _callee = std::make_shared<Stored<std::decay_t<Function>>>(std::forward<Function>(function));
  }

  void operator()(Args... args) const {
    if (!_callee) return;
    auto kept = _callee;  // an action may well replace itself while it runs
    kept->Call(std::forward<Args>(args)...);
  }
  explicit operator bool() const { return _callee != nullptr; }
  bool operator==(const Action& other) const {
    return _callee == other._callee || (_callee && other._callee && _callee->Equals(*other._callee));
  }

 private:
  struct Callee {
    virtual ~Callee() = default;
    virtual void Call(Args... args) = 0;
    virtual bool Equals(const Callee& other) const = 0;
  };

  template <class Pointer, class Method>
  struct Bound final : Callee {
    static constexpr bool lives =
        std::derived_from<typename std::pointer_traits<Pointer>::element_type, Living>;
    Pointer target;
    Method method;
    std::conditional_t<lives, Ref<const Living>, std::nullptr_t> life = nullptr;

    Bound(Pointer target, Method method) : target(std::move(target)), method(method) {
      if constexpr (lives) life = Ref<const Living>(std::to_address(this->target));
    }
    void Call(Args... args) override {
      if constexpr (lives)
        if (!life) return;
      std::invoke(method, *target, std::forward<Args>(args)...);
    }
    bool Equals(const Callee& other) const override {
      auto same = dynamic_cast<const Bound*>(&other);
      return same && same->target == target && same->method == method && same->life == life;
    }
  };

  template <class Function>
  struct Stored final : Callee {
    Function function;
    explicit Stored(Function function) : function(std::move(function)) {}
    void Call(Args... args) override { function(std::forward<Args>(args)...); }
    bool Equals(const Callee& other) const override {
      auto same = dynamic_cast<const Stored*>(&other);
      if constexpr (std::is_pointer_v<Function>) return same && same->function == function;
      return same && std::is_empty_v<Function>;  // a lambda without captures is a plain function
    }
  };

  std::shared_ptr<Callee> _callee;
};

}  // namespace engine
