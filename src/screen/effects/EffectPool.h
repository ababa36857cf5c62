#pragma once
#include <string>

#include "app/pools/ObjectPool.h"
#include "base/Vec.h"

namespace game {

// Effects of one kind, used again and again: taken, seen for a while, and put back.
class EffectPool {
 public:
  explicit EffectPool(std::string_view address, int ahead = 1) : _address(address), _ahead(ahead) {}
  EffectPool(const EffectPool&) = delete;

  void Prepare();  // makes the first ones before anybody wants them
  // Null when there is no such template; the effect is then left out and the game goes on.
  engine::Object* Take(engine::Object& parent, engine::Vec2 at);
  engine::Object* TakeFor(float seconds, engine::Object& parent, engine::Vec2 at);
  void Put(engine::Object* effect) { _pool.Put(effect); }
  void Clear() { _pool.Clear(); }  // whoever used them goes before his scene

 private:
  std::string _address;
  int _ahead;
  bool _isPrepared = false;
  ObjectPool _pool;
};

}  // namespace game
