#pragma once
#include <atomic>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "network/files/OpenBundle.h"
#include "utility/async/AsyncCompletionSource.h"

namespace OVNetwork {

// When a bundle goes by itself: None never.
enum class UnloadFlags { None = 0, ChangeScene = 1 };

// A bundle that is being opened, or was. Whoever asks for a file that is open already gets the same one.
class OVAssetBundle : public game::Utility::AsyncCompletionSource<std::shared_ptr<const OpenBundle>> {
 public:
  explicit OVAssetBundle(std::filesystem::path path) : _localPath(std::move(path)) {}
  static std::shared_ptr<OVAssetBundle> LoadFromFile(
      const std::filesystem::path& path);  // waits for the disk
  static std::shared_ptr<OVAssetBundle> LoadFromFileAsync(const std::filesystem::path& path);

  // Null while it isn't open.
  std::shared_ptr<const OpenBundle> GetAssetBundle() const;
  bool Contains(std::string_view name) const;
  std::optional<std::string> LoadAsset(std::string_view name) const;
  game::Utility::IAwaiterOf<std::optional<std::string>> LoadAssetAsync(std::string_view name) const;
  float Progress() const { return _progress; }  // of its opening, 0 to 1
  void Unload(bool unloadAllLoadedObjects);     // what was read from it stays with its readers
  void ClearFromCache() const;

  std::function<void(bool unloadAllLoadedObjects)> OnUnload;
  OVNetwork::UnloadFlags UnloadFlags = UnloadFlags::None;
  std::string HashCode;  // the server's mark of what was downloaded

 private:
  void Open();
  const std::filesystem::path _localPath;
  bool _isUnloaded = false;
  std::atomic<float> _progress = 0;
};

// The bundles that are open, by their files.
class AssetBundleCache {
 public:
  static std::shared_ptr<OVAssetBundle> Load(const std::filesystem::path& path);
  // The one that is open when it came from the same download, else opens it anew.
  static std::shared_ptr<OVAssetBundle> LoadNewest(const std::filesystem::path& path, std::string_view hash);
  static std::shared_ptr<OVAssetBundle> TryGet(const std::filesystem::path& path);  // null when there is none
  static void Remove(const std::filesystem::path& path);
  static void Clear(bool unloadAllLoadedObjects, UnloadFlags flags);  // those with one of these flags
};

}  // namespace OVNetwork
