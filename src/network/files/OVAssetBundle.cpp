#include "network/files/OVAssetBundle.h"

#include <map>

#include "app/Lasting.h"
#include "app/Singleton.h"
#include "base/Failure.h"
#include "base/Worker.h"
#include "tasks/MainThreadTask.h"

namespace OVNetwork {

namespace fs = std::filesystem;

namespace {

using Cache = std::map<fs::path, std::shared_ptr<OVAssetBundle>>;
Cache& Opened() { return game::Lasting<Cache>(); }

// Unpacks them one after the other.
struct Opener : engine::Worker, game::Singleton<Opener> {
  Opener() : Worker("Bundles") {}
};

}  // namespace

std::shared_ptr<OVAssetBundle> OVAssetBundle::LoadFromFile(const fs::path& path) {
  if (path.empty()) return nullptr;
  auto bundle = std::make_shared<OVAssetBundle>(path);
  bundle->Open();
  return bundle;
}

std::shared_ptr<OVAssetBundle> OVAssetBundle::LoadFromFileAsync(const fs::path& path) {
  auto bundle = std::make_shared<OVAssetBundle>(path);
  if (path.empty()) {
    bundle->SetError("path is null");
  } else if (!fs::exists(path)) {
    bundle->SetError("file not find:" + path.string());
  } else {
    bundle->ContinueOnCapturedContext();
    Opener::Instance().Do([bundle] { bundle->Open(); });
  }
  return bundle;
}

void OVAssetBundle::Open() {
  try {
    Done(OpenBundle::Open(_localPath, [this](float done) { _progress = done; }));
  } catch (...) {
    SetError("assetBundle is null: " + engine::FailureText());
  }
}

std::shared_ptr<const OpenBundle> OVAssetBundle::GetAssetBundle() const {
  return IsDone() && !HasFailed() && !_isUnloaded ? Result() : nullptr;
}

bool OVAssetBundle::Contains(std::string_view name) const {
  auto open = GetAssetBundle();
  return open && open->Contains(name);
}

std::optional<std::string> OVAssetBundle::LoadAsset(std::string_view name) const {
  auto open = GetAssetBundle();
  return open ? open->Read(name) : std::nullopt;
}

game::Utility::IAwaiterOf<std::optional<std::string>> OVAssetBundle::LoadAssetAsync(
    std::string_view name) const {
  auto asset = std::make_shared<game::Utility::AsyncCompletionSource<std::optional<std::string>>>();
  asset->ContinueOnCapturedContext();
  Opener::Instance().Do([asset, open = GetAssetBundle(), name = std::string(name)] {
    asset->Done(open ? open->Read(name) : std::nullopt);
  });
  return asset;
}

void OVAssetBundle::Unload(bool unloadAllLoadedObjects) {
  auto alive = shared_from_this();
  if (!IsDone()) Cancel();
  _isUnloaded = true;
  if (OnUnload) engine::Guarded([&] { OnUnload(unloadAllLoadedObjects); });
  ClearFromCache();
}

void OVAssetBundle::ClearFromCache() const {
  auto cached = Opened().find(_localPath);
  if (cached != Opened().end() && cached->second.get() == this) Opened().erase(cached);
}

std::shared_ptr<OVAssetBundle> AssetBundleCache::Load(const fs::path& path) {
  if (auto known = TryGet(path)) return known;
  auto bundle = OVAssetBundle::LoadFromFileAsync(path);
  if (!path.empty()) Opened()[path] = bundle;
  return bundle;
}

std::shared_ptr<OVAssetBundle> AssetBundleCache::LoadNewest(const fs::path& path, std::string_view hash) {
  if (auto known = TryGet(path)) {
    if (!hash.empty() && known->HashCode == hash) return known;
    known->Unload(false);
  }
  auto bundle = Load(path);
  bundle->HashCode = hash;
  return bundle;
}

std::shared_ptr<OVAssetBundle> AssetBundleCache::TryGet(const fs::path& path) {
  auto known = Opened().find(path);
  return known == Opened().end() ? nullptr : known->second;
}

void AssetBundleCache::Remove(const fs::path& path) { Opened().erase(path); }

void AssetBundleCache::Clear(bool unloadAllLoadedObjects, UnloadFlags flags) {
  for (auto& [path, bundle] : Cache(Opened()))
    if (static_cast<int>(bundle->UnloadFlags) & static_cast<int>(flags))
      bundle->Unload(unloadAllLoadedObjects);
}

}  // namespace OVNetwork
