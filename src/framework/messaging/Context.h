#pragma once
#include <fmt/format.h>

#include <map>
#include <memory>
#include <optional>
#include <ranges>
#include <stdexcept>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "base/TypeName.h"
#include "scene/Object.h"

namespace OVF {

// Some of the things that a context knows, by name.
class ContextItemGroup {
 public:
  // False when the name is taken: a thing that was put here stays.
  template <class T>
  bool Set(std::string_view key, std::shared_ptr<T> object) {
    return _entries.try_emplace(std::string(key), Item{std::move(object), typeid(T)}).second;
  }
  template <class T>
  bool Set(std::shared_ptr<T> object) {
    return Set<T>(engine::TypeName<T>(), std::move(object));
  }
  // None when nothing has that name. What is found may still be null.
  template <class T>
  std::optional<T*> Get(std::string_view key) const {
    auto found = _entries.find(key);
    if (found == _entries.end()) return std::nullopt;
    const Item& item = found->second;
    if (item.object && item.type != typeid(T))
      throw std::logic_error(fmt::format("Context: {} is not a {}", key, engine::TypeName<T>()));
    return static_cast<T*>(item.object.get());
  }
  template <class T>
  std::optional<T*> Get() const {
    return Get<T>(engine::TypeName<T>());
  }

 private:
  struct Item {
    std::shared_ptr<void> object;
    std::type_index type;
  };
  std::map<std::string, Item, std::less<>> _entries;
};

// Where the rooms of the game find each other without knowing each other. The lower one declares what it
// needs in its own words; the higher one registers who does it:
//
//   Context::RootContext().Set<Banner>(std::make_shared<AdBanner>());
//   if (Banner* banner = Context::RootContext().Get<Banner>()) banner->Hide();
//
// A context also answers what its parent knows. Main thread only.
class Context {
 public:
  explicit Context(std::shared_ptr<Context> parent = nullptr);
  static Context& RootContext();

  // By the type's name, or by a name of its own. Null when nobody is registered.
  template <class T>
  T* Get() const {
    return Get<T>(engine::TypeName<T>());
  }
  template <class T>
  T* Get(std::string_view key) const {
    for (auto& group : std::views::reverse(_groups))
      if (auto found = group->Get<T>(key)) return *found;
    return _parent ? _parent->Get<T>(key) : nullptr;
  }
  template <class T>
  bool Set(std::shared_ptr<T> object) {
    return _groups.front()->Set<T>(std::move(object));
  }
  template <class T>
  bool Set(std::string_view key, std::shared_ptr<T> object) {
    return _groups.front()->Set<T>(key, std::move(object));
  }

  // A group of things that come and go together, as with a scene. They hide what was there before.
  void AddItemGroup(std::shared_ptr<ContextItemGroup> group);
  void RemoveItemGroup(const std::shared_ptr<ContextItemGroup>& group);
  const std::shared_ptr<Context>& Parent() const { return _parent; }

  // A scene object can have a context, which then holds for everything below it. An empty one takes it away.
  static void SetContext(engine::Object* object, std::shared_ptr<Context> context);
  static Context& GetContext(const engine::Object& object);
  static void Remove(engine::Object& object);

 private:
  std::shared_ptr<Context> _parent;
  std::vector<std::shared_ptr<ContextItemGroup>> _groups;  // the first is the context's own
};

}  // namespace OVF
