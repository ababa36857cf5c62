#include "modes/collection/CollectionRegistry.h"

#include <fmt/format.h>

#include <algorithm>

#include "base/Failure.h"
#include "base/Log.h"
#include "board/model/ConfigTableLoader.h"
#include "state/LogHelper.h"
#include "state/neighbours/AssetBundles.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

constexpr std::string_view miniGames = "collection_minigame";
constexpr Stored<int> hasAny{"RECEIVED_COLLECTION"};
constexpr int beforeWallpapers = 510'000, beforeBadges = 520'000;  // their pictures count from 1

std::string GroupOf(int collection) { return fmt::format("collection{}", collection); }
std::string BundleOf(std::string_view group) {
  return fmt::format("assetbundlegroup_collection_{}.bundle", group);
}

}  // namespace

// Without its catalogue the game has no names for what was won, but the player keeps it.
engine::Task<> CollectionRegistry::Load() {
  try {
    _items.Load();
    _groups.Load();
    _hasNewBadge.Load();
    _hasNewTheme.Load();
    for (auto& [group, bundles] : _groups.Get())
      if (!bundles.empty()) AssetBundles::Get().AddGroup(group, bundles.front());
    if (_catalogue.empty())
      _catalogue =
          ConfigTableLoader::GetConfigList<std::vector<CollectionItemData>>("Application.data_collection");
  } catch (...) {
    engine::Log::Exception("The collection: {}", engine::FailureText());
  }
  co_return;
}

// --- what there is ---

const CollectionItemData* CollectionRegistry::Find(int item) const {
  auto found = std::ranges::find(_catalogue, item, &CollectionItemData::id);
  return found == _catalogue.end() ? nullptr : &*found;
}

CollectionRegistry::Kind CollectionRegistry::KindOf(int item) const {
  const CollectionItemData* entry = Find(item);
  if (!entry) return Kind::None;
  if (entry->type == "badge") return Kind::Badge;
  if (entry->type == "wallpaper") return Kind::Wallpaper;
  engine::Log::Error("Application.data_collection: {} is a \"{}\", expected badge or wallpaper", item,
                     entry->type);
  return Kind::None;
}

std::string CollectionRegistry::PictureOf(int item, bool isCollected) {
  if (item < beforeBadges) return fmt::format("collection/theme-{}", item - beforeWallpapers);
  return fmt::format("collection/badge-{}{}", item - beforeBadges, isCollected ? "" : "-pale");
}

std::string CollectionRegistry::TextOf(int item, std::string CollectionItemData::*text) const {
  const CollectionItemData* entry = Find(item);
  return entry ? entry->*text : "";
}

// --- what the player has ---

bool CollectionRegistry::HasAny() { return hasAny.Get() == 1; }

CollectionRegistry::Item* CollectionRegistry::FindOffered(int item) {
  auto found = std::ranges::find(_items.Get(), item, &Item::Id);
  return found == _items->end() ? nullptr : &*found;
}

bool CollectionRegistry::IsCollected(int item) {
  const Item* offered = FindOffered(item);
  return offered && offered->IsCollected;
}

void CollectionRegistry::Offer(int item) {
  if (FindOffered(item)) return;
  _items->push_back({item});
  _items.StoreAlways();
}

void CollectionRegistry::Collect(int item) {
  Offer(item);
  Item& offered = *FindOffered(item);
  if (std::exchange(offered.IsCollected, true)) return;
  _items.StoreAlways();
  SetNews(KindOf(item), 1);
  hasAny.Set(1);
  ManagerLocalData::SaveData();
  Reports::Get().Event("Award_Claimed", engine::Json::Object({{"Entrance", "events"}, {"AwardID", item}}));
}

void CollectionRegistry::SetNews(Kind kind, int value) {
  if (kind == Kind::Badge) _hasNewBadge.Set(value);
  if (kind == Kind::Wallpaper) _hasNewTheme.Set(value);
}

// --- its pictures, which may have to be downloaded ---

// What belongs to no download came with the game.
bool CollectionRegistry::IsOnDevice(int item) {
  const CollectionItemData* entry = Find(item);
  AssetBundles& bundles = AssetBundles::Get();
  return entry && (!bundles.KnowsGroup(entry->Bundle) || bundles.HasGroup(entry->Bundle));
}

void CollectionRegistry::AddGroup(int collection, int journey) {
  std::string group = GroupOf(collection);
  if (!AssetBundles::Get().KnowsGroup(group)) AssetBundles::Get().AddGroup(group, BundleOf(group));
  if (collection == journey) KeepGroup(group);
}

void CollectionRegistry::FetchMissing(std::function<void()> here) {
  auto isMissing = [](auto& group) { return !AssetBundles::Get().HasGroup(group.first); };
  auto missing = std::ranges::find_if(_groups.Get(), isMissing);
  if (_groups->empty())
    LogHelper::Log("CollectionTest IsBundleDownloaded _collectionGroups is null or count is 0", false);
  if (missing == _groups->end()) return;
  LogHelper::LogFormat("CollectionTest IsBundleDownloaded {} is not in locality", missing->first);
  AssetBundles::Get().Fetch(
      {missing->first}, [group = missing->first, here = std::move(here)](BundleResult result) {
        LogHelper::LogFormat("CollectionTest IsBundleDownloaded {} is load success  {}", group,
                             NameOf(result));
        Reports::Get().Event("Collection_Bundle_Download",
                             engine::Json::Object({{"groupName", group}, {"result", NameOf(result)}}));
        if (AssetBundles::Get().HasGroup(group)) here();
      });
}

void CollectionRegistry::AddMiniGameGroup() { KeepGroup(miniGames); }

void CollectionRegistry::KeepGroup(std::string_view group) {
  if (_groups->try_emplace(std::string(group), std::vector{BundleOf(group)}).second) _groups.StoreAlways();
}

}  // namespace game
