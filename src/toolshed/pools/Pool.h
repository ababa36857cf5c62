#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Ref.h"
#include "scene/Object.h"

namespace game {

// Idle scene objects of one kind. Whoever takes one shows it himself.
class Pool {
 public:
  explicit Pool(int size = 10) : _size(size) {}  // below 0: as many as come

  engine::Object* CreateObject(const engine::TemplateNode* from);  // the last one returned, or a new one
  void DestroyObject(engine::Object* object);                      // kept while there is room
  void Clear();

 private:
  std::vector<engine::Ref<engine::Object>> _stack;
  int _size;
};

// Pools that are known by name.
class PoolMgr {
 public:
  static PoolMgr& DefaultPools();

  bool HasPool(std::string_view id) const { return _pools.contains(id); }
  Pool* GetPool(std::string_view id) const;
  Pool& CreatePool(std::string_view id);  // throws when there is one already
  Pool& GetOrCreatePool(std::string_view id);
  void RemovePool(std::string_view id);
  void RemoveAll();

 private:
  std::map<std::string, std::unique_ptr<Pool>, std::less<>> _pools;
};

}  // namespace game
