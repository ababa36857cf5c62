#include "app/pools/ObjectPool.h"

#include "assets/Mistakes.h"

namespace game {

using engine::Object;

void ObjectPool::CreateObject(const engine::TemplateNode* from, int count, bool keepPlace) {
  _base = from;
  for (int i = 0; i < count; ++i) {
    Object* made = Object::Make(_base);
    if (!made) return;
    if (keepPlace)
      made->MoveKeepingPlace(DefaultParent.Get());
    else
      made->MoveTo(DefaultParent.Get());
    made->Hide();
    _list.emplace_back(made);
  }
}

// Some may have died with their scene.
Object* ObjectPool::Get() {
  while (!_list.empty()) {
    engine::Ref<Object> resting = _list.front();
    _list.pop_front();
    if (!resting) continue;
    resting->Show();
    return resting.Get();
  }
  if (!_base) engine::Mistakes::Tell("ObjectPool: Get without a template");
  return Object::Make(_base);
}

void ObjectPool::Clear() {
  for (auto& resting : _list)
    if (resting) resting->Destroy();
  _list.clear();
}

void ObjectPool::Put(Object* object) {
  if (!object || !object->IsAlive()) return;
  object->MoveTo(nullptr);
  object->Hide();
  _list.emplace_back(object);
}

}  // namespace game
