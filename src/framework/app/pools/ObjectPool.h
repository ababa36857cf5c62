#pragma once
#include <deque>

#include "base/Ref.h"
#include "scene/Object.h"

namespace game {

// Copies of one template that are handed out and come back instead of being made and destroyed: the blocks of
// the board, its effects. Those at rest lie hidden in the scene.
class ObjectPool {
 public:
  static inline engine::Ref<engine::Object> DefaultParent;  // where the first ones are laid

  void CreateObject(const engine::TemplateNode* from, int count, bool keepPlace = false);
  // The one that has rested longest, or a new one; null when there is no template.
  engine::Object* Get();
  void Put(engine::Object* object);
  void Clear();  // nobody will want those at rest again
  bool HaveObjectBase() const { return _base != nullptr; }

 private:
  const engine::TemplateNode* _base = nullptr;
  std::deque<engine::Ref<engine::Object>> _list;
};

}  // namespace game
