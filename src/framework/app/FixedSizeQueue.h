#pragma once
#include <vector>

#include "base/Fields.h"

namespace game {

// The last few of anything, oldest first.
template <class T>
class FixedSizeQueue {
 public:
  explicit FixedSizeQueue(int maxSize = 100) : maxSize(maxSize) {}

  void Add(T item) {
    if (!list.empty() && Count() >= maxSize) list.erase(list.begin());
    list.push_back(std::move(item));
  }
  const std::vector<T>& GetList() const { return list; }
  int Count() const { return static_cast<int>(list.size()); }
  void Clear() { list.clear(); }

  Fields(list, maxSize)

 private:
  std::vector<T> list;  // named as they are stored
  int maxSize;
};

}  // namespace game
