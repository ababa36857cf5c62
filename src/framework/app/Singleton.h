#pragma once
#include <atomic>
#include <memory>
#include <mutex>

#include "app/Resets.h"

namespace game {

// There is one T in the game, made when it is first asked for, from whatever thread.
//
//   class BlockBoard : public Singleton<BlockBoard> { ... };
//   BlockBoard::Instance().Clear();
template <class T>
class Singleton {
 public:
  static T& Instance() {
    if (T* instance = _instance.load(std::memory_order_acquire)) return *instance;
    std::lock_guard guard(_syslock);
    if (!_owner) {
      auto made = std::make_unique<T>();
      if (_owner) return *_owner;  // its constructor asked for it already
      _owner = std::move(made);
      _instance.store(_owner.get(), std::memory_order_release);
      Resets::Add(&Reset);
    }
    return *_owner;
  }
  static T& GetInstance() { return Instance(); }
  static void Reset() {
    _instance = nullptr;
    _owner.reset();
  }

 private:
  static inline std::recursive_mutex _syslock;
  static inline std::unique_ptr<T> _owner;
  static inline std::atomic<T*> _instance;
};

}  // namespace game
