#pragma once
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/Whole.h"

namespace game {

template <class T>
struct TopicMember {
  std::string_view path;
  T& into;
  std::type_identity_t<T> otherwise{};
  void TakeDefault() const {
    if constexpr (!engine::isOptional<T>) into = otherwise;
  }
};

// One topic of the remote configuration, read member by member. A path leads from a key of the topic down
// into its value, one level a slash. Where the host has nothing usable, the member keeps the value it had or
// takes the one that is written next to it:
//
//   Topic topic("topic-8dkv1wgs3");
//   topic.Read("first_show_time/rule_first_gold_block/when/round_start", config.round_start);
//   topic.Read("special_block_ratio/split_gold_rainbow_distribution", config.weights, {75, 25, 0});
class Topic {
 public:
  explicit Topic(std::string_view id) : _id(id), _values(std::make_shared<Values>()) {}
  // What lies below a path: (topic / "first_show_time").Read(...)
  Topic operator/(std::string_view path) const;

  // Keys that hold a bare value.
  bool Flag(std::string_view key, bool otherwise = false) const;
  double Number(std::string_view key, double otherwise) const;
  // The group of an experiment that the player is in.
  int CaseId() const { return static_cast<int>(Number("case_id", 1)); }

  std::string Text(std::string_view path, std::string_view otherwise = "") const;
  // Switches are texts: "on", or anything else for off.
  bool IsOn(std::string_view path, std::string_view otherwise = "off") const {
    return Text(path, otherwise) == "on";
  }
  void Read(std::string_view path, std::string& into) const { into = Text(path, into); }
  void Read(std::string_view path, bool& into) const;
  void Read(std::string_view path, int& into) const;
  void Read(std::string_view path, double& into) const;
  void Read(std::string_view path, float& into) const;

  // A record or a list, read whole. False when there is one that doesn't fit.
  template <class T>
  requires(engine::HasFields<T> || engine::isList<T> ||
           engine::isOptional<T>) bool Read(std::string_view path, T& into) const {
    auto value = Find(path);
    if (!value) return true;
    T read{};
    if (!engine::ReadWhole(value->IsText() ? Opened(*value) : *value, read)) return false;
    into = std::move(read);
    return true;
  }
  template <class T>
  auto Read(std::string_view path, T& into, std::type_identity_t<T> otherwise) const {
    into = std::move(otherwise);
    return Read(path, into);
  }

  // A new one with its defaults where there is nothing usable.
  template <class T>
  T Whole(std::string_view path) const {
    T record{};
    Read(path, record);
    return record;
  }

  // Members that only make sense together: when one of them doesn't fit, all that have a default take it.
  template <class... T>
  void ReadTogether(const TopicMember<T>&... members) const {
    (members.TakeDefault(), ...);
    if (!(Read(members.path, members.into) && ...)) (members.TakeDefault(), ...);
  }

 private:
  struct Values {
    std::map<std::string, engine::Json, std::less<>> keys;
    std::deque<engine::Json> opened;
  };
  std::string _id, _section;
  std::shared_ptr<Values> _values;

  // Null when the host has nothing there.
  const engine::Json* Find(std::string_view path) const;
  const engine::Json& Key(std::string_view key) const;
  static engine::Json Opened(const engine::Json& value);  // what a text holds that is JSON itself
};

}  // namespace game
