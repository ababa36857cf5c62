#include "bundles/AssetRelease.h"

#include "bundles/AssetBundlesManager.h"
#include "state/LogHelper.h"

namespace game {

namespace {

constexpr int RemoveAssetDelay = 10;  // seconds

void Release(std::string_view asset) { AssetBundlesManager::Instance().UnloadAsset(asset); }

}  // namespace

void UnloadAssetByUpdate::AutoRelease(engine::Object& owner, std::string_view asset, bool isDelay) {
  (isDelay ? _later : _soon).push_back({owner, std::string(asset), _tick + RemoveAssetDelay + 1});
}

void UnloadAssetByUpdate::EachFrame(double seconds) {
  _elapsed += seconds;
  if (_elapsed <= 1) return;
  _elapsed -= 1;
  if (_elapsed > 1) _elapsed = 0;  // after a long pause one look is enough
  ++_tick;
  std::erase_if(_soon, [](const ReleaseInfo& info) {
    if (info.owner) return false;
    LogHelper::LogFormat("UnloadAsset 每帧无延迟释放 UnloadAssetWithKey--{}", info.asset);
    Release(info.asset);
    return true;
  });
  std::erase_if(_later, [this](const ReleaseInfo& info) {
    if (info.due > _tick) return false;
    if (info.owner) return true;
    LogHelper::LogFormat("UnloadAsset 每帧有延迟释放UpdateDelayRelease--{}", info.asset);
    Release(info.asset);
    return true;
  });
}

void UnloadAssetByDestroy::SetAssets(std::string_view asset) {
  if (!_asset.empty() && _asset != asset) Release(_asset);
  _asset = asset;
}

void UnloadAssetByDestroy::Destroyed() {
  if (!_asset.empty()) Release(_asset);
  LogHelper::LogFormat("{} has been destroyed", Owner().Name());
}

}  // namespace game
