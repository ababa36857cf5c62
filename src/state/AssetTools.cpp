#include "state/AssetTools.h"

#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/neighbours/AssetBundles.h"

namespace game {

namespace {

bool MayUnload(const engine::Object* object, std::string_view asset, int memoryMode) {
  if (!GameGlobals::AssetBundleSwitch) return false;
  if (memoryMode == 0) return object && !asset.empty();
  LogHelper::LogFormat("unload {}的内存模式不为 normal,不进行unloadasset", asset);
  return false;
}

}  // namespace

void AssetTools::UnloadAddressablesAssets(std::string_view asset) {
  if (!GameGlobals::AddressableSwitch) return;
  AssetBundles::Get().ReleaseInstalled(asset);
  ++GameGlobals::AddressableReleaseCount;
}

void AssetTools::ClearUnusedAssets() {
  if (!GameGlobals::AddressableSwitch ||
      GameGlobals::AddressableReleaseCount < GameGlobals::AddressableReleaseLimit)
    return;
  LogHelper::LogFormat("unload addressable ClearUnusedAssets----");
  AssetBundles::Get().ForgetUnused();
  GameGlobals::AddressableReleaseCount = 0;
}

void AssetTools::AddObjCreateByAbToDestroyRelease(engine::Object* object, std::string_view asset,
                                                  int memoryMode) {
  if (MayUnload(object, asset, memoryMode)) AssetBundles::Get().UnloadWith(*object, asset);
}

void AssetTools::AddObjCreateByAbToUpdateRelease(engine::Object* object, std::string_view asset,
                                                 bool isDelayed, int memoryMode) {
  if (MayUnload(object, asset, memoryMode)) AssetBundles::Get().UnloadLater(*object, asset, isDelayed);
}

void AssetTools::UnloadAssetDirect(std::string_view asset) {
  if (!GameGlobals::AssetBundleSwitch || asset.empty()) return;
  LogHelper::LogFormat("UnloadAsset 直接释放UnloadAssetDirect--{}", asset);
  AssetBundles::Get().Unload(asset);
}

void AssetTools::UnloadSceneAsset(std::string_view scene, bool unloadScene) {
  if (GameGlobals::AssetBundleSwitch) AssetBundles::Get().UnloadScene(scene, unloadScene);
}

}  // namespace game
