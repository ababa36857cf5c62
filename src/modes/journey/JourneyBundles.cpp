#include "modes/journey/JourneyBundles.h"

#include <fmt/format.h>

#include "state/LogHelper.h"
#include "state/neighbours/Collections.h"
#include "state/neighbours/Journey.h"

namespace game {

AssetBundles::Groups JourneyBundles::GroupsOf(int journey) const {
  std::string own = fmt::format("journey_{}", journey);
  if (!AssetBundles::Get().KnowsGroup(own))
    AssetBundles::Get().AddGroup(own, fmt::format("assetbundlegroup_journey_journey{}.bundle", journey));
  Collections::Get().AddGroup(journey, Journey::Get().CurJourneyId());
  AssetBundles::Groups groups{"journey_common", "collection_common", fmt::format("collection{}", journey),
                              own};
  if (journey != 1) groups.emplace_back("localization");
  return groups;
}

bool JourneyBundles::AreHere(int journey, const AssetBundles::Groups& gamesBetween,
                             bool waitsForGames) const {
  return AssetBundles::Get().HasGroups(GroupsOf(journey)) &&
         (!waitsForGames || gamesBetween.empty() || AssetBundles::Get().HasGroups(gamesBetween));
}

void JourneyBundles::Fetch(int journey, std::function<void()> here) {
  Journey::Get().ReportUnlockStep(JourneyUnlockStep::BundleDownloadStart);
  AssetBundles::Get().Fetch(GroupsOf(journey), [here = std::move(here)](BundleResult result) {
    if (!IsHere(result)) return;
    Journey::Get().ReportUnlockStep(JourneyUnlockStep::BundleDownloadFinish);
    here();
  });
}

void JourneyBundles::FetchGames(const AssetBundles::Groups& gamesBetween) {
  if (gamesBetween.empty() || AssetBundles::Get().HasGroups(gamesBetween)) return;
  _games.insert(gamesBetween.begin(), gamesBetween.end());
  FetchMissingGames();
}

// One answer may bring only some of them. It goes on as long as fewer and fewer are missing.
void JourneyBundles::FetchMissingGames() {
  std::erase_if(_games, [](const std::string& group) { return AssetBundles::Get().HasGroup(group); });
  if (_games.empty()) return;
  AssetBundles::Groups missing(_games.begin(), _games.end());
  LogHelper::LogFormat("OtherGameBundle Start Download GroupName: {}", AssetBundles::GroupsKey(missing));
  AssetBundles::Get().Fetch(missing, [this, missing](BundleResult result) {
    std::string names = AssetBundles::GroupsKey(missing);
    std::erase_if(_games, [](const std::string& group) { return AssetBundles::Get().HasGroup(group); });
    if (!IsHere(result) || _games.size() >= missing.size()) {
      LogHelper::LogFormat("OtherGameBundleDownload Fail. Result: {}, GroupName: {}", NameOf(result), names);
      return;
    }
    LogHelper::LogFormat("OtherGameBundleDownloaded GroupName: {}", names);
    FetchMissingGames();
  });
}

}  // namespace game
