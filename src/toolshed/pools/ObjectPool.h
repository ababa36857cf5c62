#pragma once
#include <functional>
#include <stdexcept>
#include <vector>

namespace game::Utility {

class ParamsNullException : public std::invalid_argument {
 public:
  ParamsNullException() : std::invalid_argument("params is null") {}
};

// Keeps up to `capacity` things that are not needed now; the last one returned is handed out first.
template <class T>
class ObjectPool {
 public:
  ObjectPool(size_t capacity, std::function<T()> create, std::function<void(T)> destroy)
      : _capacity(capacity), _create(std::move(create)), _destroy(std::move(destroy)) {
    if (!_create || !_destroy) throw ParamsNullException();
  }
  T Create() {
    if (_objects.empty()) return _create();
    T object = std::move(_objects.back());
    _objects.pop_back();
    return object;
  }
  void Release(T object) {
    if (_objects.size() >= _capacity) return _destroy(std::move(object));
    _objects.push_back(std::move(object));
  }

 private:
  size_t _capacity;
  std::function<T()> _create;
  std::function<void(T)> _destroy;
  std::vector<T> _objects;
};

}  // namespace game::Utility
