#include "bundles/BundleGroups.h"

#include <fmt/format.h>

#include <map>
#include <string>

#include "app/Lasting.h"
#include "state/MiniGameFacts.h"

namespace game {

namespace {

struct Groups {
  std::map<std::string, std::vector<std::string>, std::less<>> bundles{
      {"minigame_common", {"assetbundlegroup_minigame_common.bundle"}},
      {"collection_minigame", {"assetbundlegroup_collection_collection_minigame.bundle"}},
      {"journey_common",
       {"assetbundlegroup_journey_common_resource.bundle", "assetbundlegroup_journey_common_scene.bundle",
        "assetbundlegroup_journey_multigame.bundle"}},
      {"collection_common", {"assetbundlegroup_collection_common.bundle"}},
      {"localization", {"assetbundlegroup_localization.bundle"}},
      {"slidle_common", {"assetbundlegroup_slidle_resource.bundle", "assetbundlegroup_slidle_scene.bundle"}},
  };

  Groups() {
    for (MiniGameType game : everyMiniGame)
      bundles[std::string(FactsOf(game).group)] = {
          fmt::format("assetbundlegroup_{}_resource.bundle", FactsOf(game).group),
          fmt::format("assetbundlegroup_{}_scene.bundle", FactsOf(game).group)};
  }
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
