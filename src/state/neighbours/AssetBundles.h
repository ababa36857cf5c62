#pragma once
#include <string_view>

#include "scene/Object.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// Who keeps the pictures, sounds and templates that were loaded, each known by its address. Until the game
// can download any, all of them belong to it and stay.
class AssetBundles : public Neighbour<AssetBundles> {
 public:
  // All of the group has been downloaded, in its newest form.
  virtual bool HasGroup(std::string_view /*group*/) { return false; }

  virtual void Unload(std::string_view /*asset*/) {}
  virtual void UnloadScene(std::string_view /*name*/, bool /*sceneToo*/) {}
  virtual void UnloadWith(engine::Object& /*owner*/, std::string_view /*asset*/) {}  // when it is destroyed
  // Some time after the owner is gone, or after a fixed time.
  virtual void UnloadLater(engine::Object& /*owner*/, std::string_view /*asset*/, bool /*afterFixedTime*/) {}

  virtual void ReleaseInstalled(std::string_view /*asset*/) {}  // one that came with the game
  virtual void ForgetUnused() {}
};

}  // namespace game
