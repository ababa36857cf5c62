#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "app/SingletonComponent.h"
#include "base/Task.h"
#include "bundles/BundleRecords.h"
#include "bundles/BundleUpdates.h"
#include "state/neighbours/AssetBundles.h"

namespace game {

struct BundleLists;

// Keeps the content new. When the game starts it finds out what is on the phone and whether the server has
// anything newer; later, pages ask it for groups of bundles. Without a server all that there is came with the
// game, and nothing is asked.
class BundleComponent : public SingletonComponent<BundleComponent> {
 public:
  using Groups = AssetBundles::Groups;
  using Callback = std::function<void(BundleResult)>;

  void Created() override;
  void EachFrame(double seconds) override;

  // Of what the player waits for he is told when it fails.
  void LoadAssetBundleByNGroup(const Groups& groups, Callback ended, bool isAwaited = true);
  bool IsBundleGroupDownloading(const Groups& groups) const;
  float GetBundleGroupProgress(const Groups& groups) const;  // below 0 without a request
  static bool HasGroup(std::string_view group);              // all of it, perhaps in an older form
  static bool HasNewest(std::string_view group);             // and the server has nothing newer
  bool IsVersionChecked() const { return _versionChecked; }

 private:
  // A request of some page. It ends once.
  struct Request {
    Groups groups;
    Callback ended;
    bool isAwaited = true;
    size_t ready = 0;
    bool isDone = false, isFromServer = false;
  };

  engine::Task<> Begin();
  engine::Task<> AskServer();  // what is new
  engine::Task<bool> LoadVersionFile();
  engine::Task<bool> DownloadManifest(const AssetBundlesVersion& version);
  engine::Task<bool> Repeat(std::function<engine::Task<bool>()> attempt);

  void LoadAssetBundle(const std::string& key, const std::string& group);
  void NotChecked(const std::string& key);
  void Updated(const std::string& key, const GroupProgress& progress);
  void Fail(const std::string& key, BundleResult how);
  void Report(const std::string& key, BundleResult result);

  bool _versionChecked = false;
  int _asking = 0;                           // the server, since the game opened or once more
  std::map<std::string, Request> _requests;  // by the names of their groups
};

}  // namespace game
