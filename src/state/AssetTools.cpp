#include "state/AssetTools.h"

#include "app/Lasting.h"
#include "state/LogHelper.h"
#include "state/neighbours/AssetBundles.h"
#include "state/neighbours/RemoteRules.h"

namespace game {

namespace {

constexpr int enough = 20;

struct GivingBack {
  bool installed = false, downloaded = false;
  int sinceCleaning = 0;
};
GivingBack& My() { return Lasting<GivingBack>(); }

bool MayUnload(const engine::Object* object, std::string_view asset, int memoryMode) {
  if (!My().downloaded) return false;
  if (memoryMode == 0) return object && !asset.empty();
  LogHelper::LogFormat("unload {}的内存模式不为 normal,不进行unloadasset", asset);
  return false;
}

}  // namespace

void AssetTools::Load() {
  Switch(RemoteRules::Get().Switch("Application.AddressableSwitch"),
         RemoteRules::Get().Switch("Application.AssetBundleSwitch"));
  LogHelper::LogFormat("AssetBundleSwitch is: {0}, AddressableSwitch is {1}", My().downloaded,
                       My().installed);
}

void AssetTools::Switch(bool givesInstalled, bool givesDownloaded) {
  My().installed = givesInstalled;
  My().downloaded = givesDownloaded;
}

void AssetTools::ReleaseInstalled(std::string_view asset) {
  if (!My().installed) return;
  AssetBundles::Get().ReleaseInstalled(asset);
  ++My().sinceCleaning;
}

void AssetTools::ForgetUnused() {
  if (!My().installed || My().sinceCleaning < enough) return;
  LogHelper::LogFormat("unload addressable ClearUnusedAssets----");
  AssetBundles::Get().ForgetUnused();
  My().sinceCleaning = 0;
}

void AssetTools::CountAnew() { My().sinceCleaning = 0; }

void AssetTools::ReleaseWith(engine::Object* object, std::string_view asset, int memoryMode) {
  if (MayUnload(object, asset, memoryMode)) AssetBundles::Get().UnloadWith(*object, asset);
}

void AssetTools::ReleaseLater(engine::Object* object, std::string_view asset, bool isDelayed,
                              int memoryMode) {
  if (MayUnload(object, asset, memoryMode)) AssetBundles::Get().UnloadLater(*object, asset, isDelayed);
}

void AssetTools::Release(std::string_view asset) {
  if (!My().downloaded || asset.empty()) return;
  LogHelper::LogFormat("UnloadAsset 直接释放UnloadAssetDirect--{}", asset);
  AssetBundles::Get().Unload(asset);
}

void AssetTools::ReleaseScene(std::string_view scene, bool unloadScene) {
  if (My().downloaded) AssetBundles::Get().UnloadScene(scene, unloadScene);
}

}  // namespace game
