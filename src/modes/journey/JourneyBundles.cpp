#include "modes/journey/JourneyBundles.h"

#include <fmt/format.h>

#include "modes/collection/CollectionRegistry.h"
#include "state/LogHelper.h"
#include "state/neighbours/Journey.h"

namespace game {

AssetBundles::Groups JourneyBundles::GroupsOf(int journey) const {
  std::string own = fmt::format("journey_{}", journey);
  if (!AssetBundles::Get().KnowsGroup(own))
    AssetBundles::Get().AddGroup(own, fmt::format("assetbundlegroup_journey_journey{}.bundle", journey));
  CollectionRegistry::Instance().AddGroup(journey, _calendar.Id());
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

namespace {

std::function<void(BundleResult)> WhenHere(std::function<void()> here) {
  Journey::Get().ReportUnlockStep(JourneyUnlockStep::BundleDownloadStart);
  return [here = std::move(here)](BundleResult result) {
    if (!IsHere(result)) return;
    Journey::Get().ReportUnlockStep(JourneyUnlockStep::BundleDownloadFinish);
    here();
  };
}

}  // namespace

void JourneyBundles::Fetch(int journey, std::function<void()> here) {
  AssetBundles::Get().Fetch(GroupsOf(journey), WhenHere(std::move(here)));
}

void JourneyBundles::Enter(int journey, std::function<void()> enter) {
  AssetBundles::Get().Enter(GroupsOf(journey), WhenHere(std::move(enter)));
}

void JourneyBundles::FetchGames(const AssetBundles::Groups& gamesBetween) {
  _games.insert(gamesBetween.begin(), gamesBetween.end());
  FetchMissingGames();
}

void JourneyBundles::ForgetNewest() {
  std::erase_if(_games, [](const std::string& group) { return AssetBundles::Get().HasNewest(group); });
}

// One answer may bring only some of them. It goes on as long as fewer and fewer are missing.
void JourneyBundles::FetchMissingGames() {
  ForgetNewest();
  if (_games.empty()) return;
  AssetBundles::Groups missing(_games.begin(), _games.end());
  LogHelper::LogFormat("OtherGameBundle Start Download GroupName: {}", AssetBundles::GroupsKey(missing));
  AssetBundles::Get().Fetch(missing, [this, missing](BundleResult result) {
    std::string names = AssetBundles::GroupsKey(missing);
    ForgetNewest();
    if (!IsHere(result) || _games.size() >= missing.size()) {
      LogHelper::LogFormat("OtherGameBundleDownload Fail. Result: {}, GroupName: {}", NameOf(result), names);
      return;
    }
    LogHelper::LogFormat("OtherGameBundleDownloaded GroupName: {}", names);
    FetchMissingGames();
  });
}

}  // namespace game
