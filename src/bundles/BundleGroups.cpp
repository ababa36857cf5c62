#include "bundles/BundleGroups.h"

#include <map>

#include "app/Lasting.h"

namespace game {

namespace {

struct Groups {
  std::map<std::string, std::vector<std::string>, std::less<>> bundles{
      {"minigame_wc",
       {"assetbundlegroup_minigame_wc_resource.bundle", "assetbundlegroup_minigame_wc_scene.bundle"}},
      {"minigame_game3d",
       {"assetbundlegroup_minigame_game3d_resource.bundle", "assetbundlegroup_minigame_game3d_scene.bundle"}},
      {"minigame_laser",
       {"assetbundlegroup_minigame_laser_resource.bundle", "assetbundlegroup_minigame_laser_scene.bundle"}},
      {"minigame_common", {"assetbundlegroup_minigame_common.bundle"}},
      {"minigame_savecar",
       {"assetbundlegroup_minigame_savecar_resource.bundle",
        "assetbundlegroup_minigame_savecar_scene.bundle"}},
      {"minigame_firefighting",
       {"assetbundlegroup_minigame_firefighting_resource.bundle",
        "assetbundlegroup_minigame_firefighting_scene.bundle"}},
      {"collection_minigame", {"assetbundlegroup_collection_collection_minigame.bundle"}},
      {"journey_common",
       {"assetbundlegroup_journey_common_resource.bundle", "assetbundlegroup_journey_common_scene.bundle",
        "assetbundlegroup_journey_multigame.bundle"}},
      {"collection_common", {"assetbundlegroup_collection_common.bundle"}},
      {"localization", {"assetbundlegroup_localization.bundle"}},
      {"slidle_common", {"assetbundlegroup_slidle_resource.bundle", "assetbundlegroup_slidle_scene.bundle"}},
  };
};
Groups& The() { return Lasting<Groups>(); }

}  // namespace

bool BundleGroups::Knows(std::string_view group) { return The().bundles.contains(group); }

std::vector<std::string> BundleGroups::BundlesOf(std::string_view group) {
  auto found = The().bundles.find(group);
  return found == The().bundles.end() ? std::vector<std::string>() : found->second;
}

void BundleGroups::Add(std::string_view group, std::vector<std::string> bundles) {
  The().bundles.insert_or_assign(std::string(group), std::move(bundles));
}

const std::vector<std::string_view>& BundleGroups::AlwaysOpen() {
  static const std::vector<std::string_view> bundles{"assetbundlegroup_collection_common.bundle",
                                                     "assetbundlegroup_journey_common_resource.bundle"};
  return bundles;
}

}  // namespace game
