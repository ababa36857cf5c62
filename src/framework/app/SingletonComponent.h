#pragma once
#include "base/Log.h"
#include "base/Ref.h"
#include "base/TypeName.h"
#include "scene/World.h"

namespace game {

// There is one T in the scenes. Who asks first finds it, or makes it on an object of its own that outlives
// the scenes; one that was found goes with its scene, and the next who asks finds or makes another.
//
//   class HttpManager : public SingletonComponent<HttpManager> { ... };
template <class T>
class SingletonComponent : public engine::Component {
 public:
  static T& Instance() {
    if (!_instance) _instance = Find();
    if (!_instance) _instance = Make();
    return *_instance;
  }
  static void SetInstance(T& instance) { _instance = &instance; }  // until it is destroyed

 private:
  static T* Find() {
    auto all = engine::World::All<T>();
    if (all.size() == 1) return all.front();
    if (all.empty()) return nullptr;
    engine::Log::Error(
        "Class {} exists multiple times in violation of singleton pattern. Destroying all copies",
        engine::TypeName<T>());
    std::vector<engine::Ref<engine::Object>> owners;
    for (T* copy : all) owners.push_back(copy->Owner());
    for (auto& owner : owners)
      if (owner) owner->Destroy();
    return nullptr;
  }
  static T* Make() {
    engine::Object& object = engine::Object::Make(engine::TypeName<T>());
    object.KeepAcrossScenes();
    return &object.Add<T>();
  }
  static inline engine::Ref<T> _instance;
};

}  // namespace game
