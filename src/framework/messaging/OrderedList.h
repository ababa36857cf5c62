#pragma once
#include <algorithm>
#include <limits>
#include <optional>
#include <vector>

namespace OVF {

// For those who must be called before or after everybody else.
struct Priority {
  static constexpr int FIRST = -std::numeric_limits<int>::max();
  static constexpr int LAST = std::numeric_limits<int>::max();
};

// Items kept in the order of their priorities: falling, or rising when `ascend` is set.
template <class T>
class OrderedList {
 public:
  explicit OrderedList(bool ascend = false) : _ascend(ascend) {}

  // Tells the place it got.
  size_t Add(T item, int priority = 0) {
    auto place = _list.insert(PlaceFor(priority), {priority, std::move(item)});
    return static_cast<size_t>(place - _list.begin());
  }
  // Removes the first item that equals this one and tells where it was.
  std::optional<size_t> Remove(const T& item) {
    auto found = std::ranges::find(_list, item, &Item::object);
    if (found == _list.end()) return std::nullopt;
    auto place = static_cast<size_t>(found - _list.begin());
    _list.erase(found);
    return place;
  }
  void RemoveAt(size_t place) { _list.erase(_list.begin() + static_cast<ptrdiff_t>(place)); }
  const T& operator[](size_t place) const { return _list[place].object; }
  T& operator[](size_t place) { return _list[place].object; }
  int GetValue(size_t place) const { return _list[place].priority; }
  size_t Count() const { return _list.size(); }
  void Clear() { _list.clear(); }

 private:
  struct Item {
    int priority;
    T object;
  };
  // FIRST and LAST go to the very end of their side, whatever equals them.
  auto PlaceFor(int priority) {
    if (priority <= Priority::FIRST) return _ascend ? _list.begin() : _list.end();
    if (priority == Priority::LAST) return _ascend ? _list.end() : _list.begin();
    return std::ranges::find_if(_list, [&](const Item& item) {
      return _ascend ? item.priority > priority : item.priority <= priority;
    });
  }
  bool _ascend;
  std::vector<Item> _list;
};

}  // namespace OVF
