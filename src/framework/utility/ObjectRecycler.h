#pragma once
#include <memory>
#include <vector>

#include "app/Resets.h"
#include "tasks/MainThreadTask.h"

namespace OVF {

class IRecyclable {
 public:
  virtual ~IRecyclable() = default;
  virtual void PrepareForRecycle() = 0;  // forgets what it carried
};

// Keeps the small things that the buses use up by the dozen in every frame, so that no frame allocates. What
// comes back during a frame is washed at its end and only then handed out again. Main thread only.
template <class T>
class ObjectRecycler {
 public:
  static std::unique_ptr<T> Get() {
    if (_cache.empty()) return std::make_unique<T>();
    auto object = std::move(_cache.back());
    _cache.pop_back();
    return object;
  }
  static void Recycle(std::unique_ptr<T> object) {
    if (_cache.empty() && _recycleBin.empty()) game::Resets::Add(&CacheReset);
    _recycleBin.push_back(std::move(object));
    if (_recycleBin.size() == 1) Tasks::MainThreadTask::AddTaskToLateUpdate(&WashRecycleBin);
  }
  static void WashRecycleBin() {
    for (size_t i = 0; i < _recycleBin.size(); ++i) {  // what an object forgets may bring more of its kind
      auto object = std::move(_recycleBin[i]);
      object->PrepareForRecycle();
      _cache.push_back(std::move(object));
    }
    _recycleBin.clear();
  }
  static size_t CacheCount() { return _cache.size(); }
  static void CacheReset() {
    _cache.clear();
    _recycleBin.clear();
  }

 private:
  static inline std::vector<std::unique_ptr<T>> _cache, _recycleBin;
};

}  // namespace OVF
