#include "modes/journey/JourneyContent.h"

#include <fmt/format.h>

#include "host/neighbours/Texts.h"
#include "modes/collection/CollectionRegistry.h"
#include "modes/journey/JourneyReports.h"
#include "state/LogHelper.h"

namespace game {

AssetBundles::Groups JourneyContent::GroupsOf(int journey) const {
  std::string own = fmt::format("journey_{}", journey);
  if (!AssetBundles::Get().KnowsGroup(own))
    AssetBundles::Get().AddGroup(own, fmt::format("assetbundlegroup_journey_journey{}.bundle", journey));
  CollectionRegistry::Instance().AddGroup(journey, _calendar.Id());
  AssetBundles::Groups groups{"journey_common", "collection_common", fmt::format("collection{}", journey),
                              own};
  if (journey != 1) groups.emplace_back("localization");
  return groups;
}

namespace {

bool AreHere(const AssetBundles::Groups& groups, std::string_view question, std::string_view asked) {
  bool areHere = AssetBundles::Get().HasGroups(groups);
  if (LogHelper::WouldLog())
    LogHelper::LogFormat("{}: {} {}: {}", question, areHere, asked, AssetBundles::GroupsKey(groups));
  return areHere;
}

std::function<void(BundleResult)> WhenHere(std::function<void()> here) {
  JourneyReports::Took(JourneyUnlockStep::BundleDownloadStart);
  return [here = std::move(here)](BundleResult result) {
    if (!IsHere(result)) return;
    JourneyReports::Took(JourneyUnlockStep::BundleDownloadFinish);
    here();
  };
}

}  // namespace

bool JourneyContent::IsOnPhone(int journey) {
  if (!AreHere(GroupsOf(journey), "IsJourneyBundleDownloaded", "journeyGroupName")) return false;
  if (!InsertedLevels::MayStand()) return true;
  AssetBundles::Groups games = _inserted.GamesOf(journey);
  return games.empty() || AreHere(games, "IsOtherGameBundleDownloaded", "GroupName");
}

void JourneyContent::Fetch(int journey) {
  FetchGames(journey);
  AssetBundles::Get().Fetch(GroupsOf(journey), WhenHere([this] { ReadNewest(); }));
}

void JourneyContent::FetchAhead(int journey) {
  if (IsOnPhone(journey)) return;
  FetchGames(journey);
  AssetBundles::Get().FetchAhead(GroupsOf(journey), WhenHere([this] { ReadNewest(); }));
}

void JourneyContent::FetchNext() {
  if (int next = _calendar.NextId(); next != _calendar.Id()) FetchAhead(next);
}

void JourneyContent::Enter(std::function<void()> enter) {
  FetchGames(_calendar.Id());
  AssetBundles::Get().Enter(GroupsOf(_calendar.Id()), WhenHere([this, enter = std::move(enter)] {
                              AssetBundles::Get().UseNewest();
                              ReadNewest();
                              enter();
                            }));
}

void JourneyContent::ReadNewest() {
  Texts::Get().LoadLocalization();
  _levelsOf = 0;
}

const JourneyLevels& JourneyContent::Levels() {
  if (std::exchange(_levelsOf, _calendar.Id()) != _calendar.Id()) _levels.Load(_calendar.Id());
  return _levels;
}

void JourneyContent::FetchGames(int journey) {
  _inserted.ChooseGames(journey);
  AssetBundles::Groups games = _inserted.GamesOf(journey);
  _games.insert(games.begin(), games.end());
  FetchMissingGames();
}

void JourneyContent::ForgetNewest() {
  std::erase_if(_games, [](const std::string& group) { return AssetBundles::Get().HasNewest(group); });
}

// One answer may bring only some of them. It goes on as long as fewer and fewer are missing.
void JourneyContent::FetchMissingGames() {
  ForgetNewest();
  if (_games.empty()) return;
  AssetBundles::Groups missing(_games.begin(), _games.end());
  LogHelper::LogFormat("OtherGameBundle Start Download GroupName: {}", AssetBundles::GroupsKey(missing));
  AssetBundles::Get().FetchAhead(missing, [this, missing](BundleResult result) {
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
