#pragma once
#include <list>
#include <utility>

#include "app/Lasting.h"

namespace game::Utility {

// Keeps the nodes of lists that change all the time, so that a change allocates nothing. A node is a list of
// one, which its user splices into his own.
template <class T>
class LinkedListNodeCache {
 public:
  using Node = std::list<T>;

  Node Acquire(T value) {
    Node node;
    if (_free.empty()) {
      ++_created;
      node.push_back(std::move(value));
    } else {
      node.splice(node.end(), _free, _free.begin());
      node.front() = std::move(value);
    }
    return node;
  }
  void Release(Node node) {
    node.front() = T();
    _free.splice(_free.end(), node);
  }
  int CreatedNodeCount() const { return _created; }
  int CachedNodeCount() const { return static_cast<int>(_free.size()); }

 private:
  std::list<T> _free;
  int _created = 0;
};

// One such store for all lists of a type.
template <class T>
class GlobalLinkedListNodeCache {
 public:
  using Node = typename LinkedListNodeCache<T>::Node;
  static Node Acquire(T value) { return Cache().Acquire(std::move(value)); }
  static void Release(Node node) { Cache().Release(std::move(node)); }

 private:
  static LinkedListNodeCache<T>& Cache() { return Lasting<LinkedListNodeCache<T>>(); }
};

}  // namespace game::Utility
