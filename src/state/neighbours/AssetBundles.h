#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "scene/Object.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// How a request for groups ended: all was here, all was fetched, something failed, or the game doesn't know
// yet what is new. With the first two the player can go on.
enum class BundleResult { Local, Success, Fail, Timeout };
constexpr bool IsHere(BundleResult result) {
  return result == BundleResult::Local || result == BundleResult::Success;
}
std::string_view NameOf(BundleResult result);  // "local", "success", "fail", "timeout"

// Who keeps the content that came with the game or was downloaded: bundles of files, and groups of bundles
// that are needed together ("journey_common"). Each thing in them is known by its address. Whatever is here
// is found by the engine as any other content; a page only has to ask whether its groups are here, and fetch
// them when they aren't. Without anybody to ask, all that there is belongs to the game.
class AssetBundles : public Neighbour<AssetBundles> {
 public:
  using Groups = std::vector<std::string>;

  // --- groups ---
  virtual bool HasGroup(std::string_view /*group*/) { return true; }  // all of it, perhaps in an older form
  virtual bool HasNewest(std::string_view /*group*/) { return true; }
  bool HasGroups(const Groups& groups);
  // A group that comes with a journey or a collection, and its only bundle.
  virtual bool KnowsGroup(std::string_view /*group*/) { return true; }
  virtual void AddGroup(std::string_view /*group*/, std::string_view /*bundle*/) {}
  // Fetches what is missing of them. `ended` is called once; never, when the same groups are on their way
  // already: their first request tells of both.
  virtual void Fetch(const Groups& groups, std::function<void(BundleResult)> ended);
  // The same for what nobody waits for yet: the player isn't told when it fails.
  virtual void FetchAhead(const Groups& groups, std::function<void(BundleResult)> ended) {
    Fetch(groups, std::move(ended));
  }
  // The player wants to go where these groups are needed. With what is here he may do so at once, while
  // anything newer comes for his next visit. Else `ended` tells when he may, or that he can't.
  void Enter(const Groups& groups, const std::function<void(BundleResult)>& ended);
  // A newer form of what is here never changes an open page: it holds from the next scene on, and for a page
  // that says so when it opens.
  virtual void UseNewest() {}
  virtual bool IsFetching(const Groups& /*groups*/) { return false; }
  virtual float FetchProgress(const Groups& /*groups*/) { return -1; }  // up to 1; below 0 without a request
  virtual float TotalProgress() { return -1; }  // of everything that is being fetched; below 0: nothing is
  virtual bool IsVersionChecked() { return true; }     // the game knows what is new
  static std::string GroupsKey(const Groups& groups);  // by which "RemoteBundleResult" names a request

  // --- one thing by its address; every Load that succeeded needs an Unload ---
  virtual bool Knows(std::string_view asset);
  virtual bool Load(std::string_view asset) { return Knows(asset); }
  virtual void Unload(std::string_view /*asset*/) {}
  virtual void UnloadScene(std::string_view /*name*/, bool /*sceneToo*/) {}
  virtual void UnloadWith(engine::Object& /*owner*/, std::string_view /*asset*/) {}  // when it is destroyed
  // Some time after the owner is gone, or after a fixed time.
  virtual void UnloadLater(engine::Object& /*owner*/, std::string_view /*asset*/, bool /*afterFixedTime*/) {}
  // `ready` gets what opens the scene, in place of the present one, or nothing when it can't be had. Nothing
  // is called for an unknown scene.
  virtual void LoadScene(std::string_view scene, std::function<void(std::function<void()> enter)> ready);
  // The player is on his way there, and no button leads elsewhere.
  void EnterScene(std::string_view scene, std::function<void()> turnedBack = {});

  virtual void ReleaseInstalled(std::string_view /*asset*/) {}  // one that came with the game
  virtual void ForgetUnused() {}
};

}  // namespace game
