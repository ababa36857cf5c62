#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "app/SingletonComponent.h"
#include "base/Ref.h"
#include "scene/Object.h"

namespace game {

// Gives back what something on the screen was made from, once that is gone. It looks once a second.
class UnloadAssetByUpdate : public SingletonComponent<UnloadAssetByUpdate> {
 public:
  // With a delay it looks only once, some seconds later; whoever is still there then keeps it for good.
  void AutoRelease(engine::Object& owner, std::string_view asset, bool isDelay = false);
  void EachFrame(double seconds) override;

 private:
  struct ReleaseInfo {
    engine::Ref<engine::Object> owner;
    std::string asset;
    int due = 0;  // the second in which it is looked at
  };
  std::vector<ReleaseInfo> _soon, _later;
  double _elapsed = 0;
  int _tick = 0;
};

// The same for somebody who changes what he shows: what he no longer needs goes at once.
class UnloadAssetByDestroy : public engine::Component {
 public:
  void SetAssets(std::string_view asset);
  void Destroyed() override;

 private:
  std::string _asset;
};

}  // namespace game
