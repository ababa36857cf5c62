#include "bundles/BundlesRoom.h"

#include "bundles/AssetBundlesManager.h"
#include "bundles/AssetRelease.h"
#include "bundles/BundleComponent.h"
#include "bundles/BundleGroups.h"
#include "bundles/BundleUpdates.h"
#include "sound/AudioClip.h"
#include "state/neighbours/AssetBundles.h"

namespace game {

namespace {

class Bundles : public AssetBundles {
 public:
  bool HasGroup(std::string_view group) override { return !HasLists() || Component().HasGroup(group); }
  bool HasNewest(std::string_view group) override { return !HasLists() || Component().HasNewest(group); }
  void UseNewest() override { Manager().UseArrived(); }
  bool KnowsGroup(std::string_view group) override { return BundleGroups::Knows(group); }
  void AddGroup(std::string_view group, std::string_view bundle) override {
    if (!BundleGroups::Knows(group)) BundleGroups::Add(group, {std::string(bundle)});
  }
  void Fetch(const Groups& groups, std::function<void(BundleResult)> ended) override {
    if (!HasLists()) return AssetBundles::Fetch(groups, std::move(ended));
    Component().LoadAssetBundleByNGroup(groups, std::move(ended));
  }
  void FetchAhead(const Groups& groups, std::function<void(BundleResult)> ended) override {
    if (!HasLists()) return AssetBundles::Fetch(groups, std::move(ended));
    Component().LoadAssetBundleByNGroup(groups, std::move(ended), false);
  }
  bool IsFetching(const Groups& groups) override { return Component().IsBundleGroupDownloading(groups); }
  float FetchProgress(const Groups& groups) override { return Component().GetBundleGroupProgress(groups); }
  float TotalProgress() override { return BundleUpdates::Instance().TotalProgress(); }
  bool IsVersionChecked() override { return Component().IsVersionChecked(); }

  bool Knows(std::string_view asset) override { return Manager().CheckAssetReady(asset); }
  bool Load(std::string_view asset) override { return Manager().LoadAsset(asset) != nullptr; }
  void Unload(std::string_view asset) override { Manager().UnloadAsset(asset); }
  void UnloadScene(std::string_view name, bool sceneToo) override { Manager().UnloadScene(name, sceneToo); }
  void UnloadWith(engine::Object& owner, std::string_view asset) override {
    auto release = owner.Get<UnloadAssetByDestroy>();
    (release ? *release : owner.Add<UnloadAssetByDestroy>()).SetAssets(asset);
  }
  void UnloadLater(engine::Object& owner, std::string_view asset, bool afterFixedTime) override {
    UnloadAssetByUpdate::Instance().AutoRelease(owner, asset, afterFixedTime);
  }
  void LoadScene(std::string_view scene, std::function<void(std::function<void()>)> ready) override {
    Manager().LoadScene(scene, std::move(ready));
  }
  void ForgetUnused() override { engine::AudioClips::ForgetUnused(); }

 private:
  // In the very first frames, and with content that nobody has packed, everything belongs to the game.
  static bool HasLists() { return !Manager().Bundles().empty(); }
  static BundleComponent& Component() { return BundleComponent::Instance(); }
  static AssetBundlesManager& Manager() { return AssetBundlesManager::Instance(); }
};

}  // namespace

void BundlesRoom::Open() {
  static Bundles bundles;
  AssetBundles::Register(&bundles);
  BundleComponent::Instance();
}

}  // namespace game
