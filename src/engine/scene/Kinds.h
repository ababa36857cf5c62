#pragma once
#include <algorithm>
#include <charconv>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"
#include "base/Vec.h"
#include "draw/Sprite.h"
#include "scene/Object.h"

namespace engine {

struct TemplateNode;

// Fields that name another object of the same template; they are joined when the whole template stands. Of
// several objects with that name the nearest is meant: one below the object whose field it is, else one below
// its parent, and so on.
class FieldLinks {
 public:
  // The fields that follow are this object's.
  FieldLinks& Of(Object& owner) { return _owner = &owner, *this; }
  void Later(std::string_view path, std::function<void(Object*)> join);
  void Join();

 private:
  struct Link {
    Object* owner;
    std::string path;
    std::function<void(Object*)> join;
  };
  Object* _owner = nullptr;  // none for records outside of any template
  std::vector<Link> _links;
};

// --- how the text of an attribute becomes a field; false when it doesn't fit ---
bool ReadField(std::string_view text, bool& into, FieldLinks&);
bool ReadField(std::string_view text, std::string& into, FieldLinks&);
bool ReadField(std::string_view text, Vec2& into, FieldLinks&);    // "12 40", or "12" for both
bool ReadField(std::string_view text, Color& into, FieldLinks&);   // "#RRGGBB" or "#RRGGBBAA"
bool ReadField(std::string_view text, Border& into, FieldLinks&);  // "left bottom right top", or one for all
bool ReadField(std::string_view text, const Sprite*& into, FieldLinks&);
bool ReadField(std::string_view text, const TemplateNode*& into, FieldLinks&);
bool ReadField(std::string_view text, Ref<Object>& into, FieldLinks&);

template <class T>
requires(std::integral<T> || std::floating_point<T>) bool ReadField(std::string_view text, T& into,
                                                                    FieldLinks&) {
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), into);
  return error == std::errc() && end == text.data() + text.size();
}

// An enumeration is written by name when NamesOf(Enum) lists its names in order.
template <class T>
requires std::is_enum_v<T>
bool ReadField(std::string_view text, T& into, FieldLinks&) {
  std::span<const std::string_view> names = NamesOf(T{});
  for (size_t i = 0; i < names.size(); ++i) {
    if (names[i] != text) continue;
    into = static_cast<T>(i);
    return true;
  }
  return false;
}

template <class T>
bool ReadField(std::string_view text, Ref<T>& into, FieldLinks& links) {
  links.Later(text, [&into](Object* object) {
    if (object) into = object->Get<T>();
  });
  return true;
}

template <class T>
bool ReadField(std::string_view text, std::optional<T>& into, FieldLinks& links) {
  return ReadField(text, into.emplace(), links);
}

// A list is written with commas between its items.
template <class T>
bool ReadField(std::string_view text, std::vector<T>& into, FieldLinks& links) {
  into.clear();
  into.reserve(static_cast<size_t>(std::ranges::count(text, ',')) + 1);  // links keep pointers to the items
  while (!text.empty()) {
    size_t comma = std::min(text.find(','), text.size());
    std::string_view item = text.substr(0, comma);
    while (item.starts_with(' ')) item.remove_prefix(1);
    if (!ReadField(item, into.emplace_back(), links)) return false;
    text.remove_prefix(std::min(comma + 1, text.size()));
  }
  return true;
}

// What a class is called, without what it lies in.
template <class T>
constexpr std::string_view NameOfClass() {
  std::string_view name = __PRETTY_FUNCTION__;  // "... [T = game::ReadyGroup]", and what else it may list
  name = name.substr(name.find("T = ") + 4);
  name = name.substr(0, name.find_first_of(";]"));
  return name.substr(name.rfind(':') + 1);
}

// A kind of component that templates and animations can name, by its class. Each room lists at start-up which
// it brings:
//
//   ComponentKind::Add<Mascot, ReadyGroup, UIAcceptor>();
struct ComponentKind {
  std::function<Component&(Object&)> add;
  // Fills a field from an attribute's text; `known` tells whether there is such a field, the result whether
  // it fits.
  std::function<bool(Component&, std::string_view field, std::string_view text, FieldLinks&, bool& known)>
      set;
  std::function<float*(Component&, std::string_view field)> number;  // a plain number to animate, or null

  static const ComponentKind* Find(std::string_view name);
  static void Add(std::string_view name, ComponentKind kind);

  template <class... Classes>
  static void Add() {
    (AddOne<Classes>(), ...);
  }

 private:
  template <class T>
  static void AddOne() {
    ComponentKind kind;
    kind.add = [](Object& object) -> Component& { return object.Add<T>(); };
    kind.set = [](Component& component, std::string_view field, std::string_view text, FieldLinks& links,
                  bool& known) {
      bool fits = false;
      auto fill = [&](std::string_view name, auto& value) {
        if (name != field) return;
        known = true;
        fits = ReadField(text, value, links);
      };
      if constexpr (HasFields<T>) static_cast<T&>(component).VisitFields(fill);
      return fits;
    };
    kind.number = [](Component& component, std::string_view field) {
      float* found = nullptr;
      auto look = [&]<class V>(std::string_view name, V& value) {
        if constexpr (std::same_as<V, float>)
          if (name == field) found = &value;
      };
      if constexpr (HasFields<T>) static_cast<T&>(component).VisitFields(look);
      return found;
    };
    Add(NameOfClass<T>(), std::move(kind));
  }
};

}  // namespace engine
