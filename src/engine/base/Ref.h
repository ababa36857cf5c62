#pragma once
#include <cstdint>
#include <type_traits>
#include <utility>

namespace engine {

// Something that lives in a scene and may be destroyed while others still know it: an object or a component.
// From the moment of its destruction every Ref to it is empty, although its memory goes only at the frame's
// end.
class Living {
 public:
  Living();
  Living(const Living&) = delete;
  Living& operator=(const Living&) = delete;
  ~Living();

  bool IsAlive() const { return _alive; }

 protected:
  void EndLife();

 private:
  friend class LifeTable;
  template <class T>
  friend class Ref;
  uint32_t _place;
  uint32_t _life;
  bool _alive = true;
};

// Which lives are still going on. A place in the table is reused with the next life number.
class LifeTable {
 public:
  static bool GoesOn(uint32_t place, uint32_t life);
};

// A handle to something living. Keep a Ref, never a pointer, across a wait.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* living) {
    if (!living || !living->IsAlive()) return;
    _to = living;
    _place = living->_place;
    _life = living->_life;
  }
  Ref(T& living) : Ref(&living) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get())) {}

  T* Get() const { return _to && LifeTable::GoesOn(_place, _life) ? _to : nullptr; }
  T* operator->() const { return Get(); }
  T& operator*() const { return *Get(); }
  explicit operator bool() const { return Get() != nullptr; }
  bool operator==(const Ref& other) const { return Get() == other.Get(); }
  bool operator==(const T* other) const { return Get() == other; }

 private:
  T* _to = nullptr;
  uint32_t _place = 0;
  uint32_t _life = 0;
};

}  // namespace engine
