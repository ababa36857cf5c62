#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "app/Singleton.h"
#include "board/content/CollectionItemData.h"
#include "state/neighbours/Collections.h"
#include "state/store/StoredValue.h"

namespace game {

// What the player has won and keeps: badges, and wallpapers that can lie behind the board. A journey offers
// its gifts when it opens; each is claimed once.
class CollectionRegistry : public Singleton<CollectionRegistry>, public Collections {
 public:
  enum class Kind { None, Badge, Wallpaper };
  struct Item {
    int Id = 0;
    bool IsCollected = false;  // else it is only offered
    Fields(Id, IsCollected)
  };
  static constexpr int firstWallpaper = 510'001;  // everybody has it

  CollectionRegistry() { Register(this); }
  ~CollectionRegistry() override { Register(nullptr); }

  engine::Task<> Load() override;
  void Offer(int item);
  void Collect(int item);
  bool IsCollected(int item);
  bool HasNews() override { return _hasNewBadge == 1 || _hasNewTheme == 1; }
  std::string NameId(int item) { return TextOf(item, &CollectionItemData::name_key); }
  std::string DescriptionId(int item) { return TextOf(item, &CollectionItemData::descriptionKey); }
  static std::string PictureOf(int item, bool isCollected);
  bool IsOnDevice(int item) override;
  void AddGroup(int collection, int journey);
  void AddMiniGameGroup();
  // Fetches the next pictures that aren't on the phone; `here` is called when they have come.
  void FetchMissing(std::function<void()> here);

  // --- for its pages ---
  const std::vector<Item>& Items() { return _items.Get(); }  // in the order in which they were offered
  const CollectionItemData* Find(int item) const;
  static bool HasAny();  // the player has won something at least once
  Kind KindOf(int item) const;
  bool IsNew(Kind kind) const { return kind == Kind::Badge ? _hasNewBadge == 1 : _hasNewTheme == 1; }
  void Seen(Kind kind) { SetNews(kind, 0); }

 private:
  using Groups = std::map<std::string, std::vector<std::string>>;  // their bundles, by the group's name

  Item* FindOffered(int item);
  std::string TextOf(int item, std::string CollectionItemData::*text) const;
  void SetNews(Kind kind, int value);
  void KeepGroup(std::string_view group);

  std::vector<CollectionItemData> _catalogue;
  StoredTable<std::vector<Item>> _items{"CollectedDataList"};
  StoredTable<Groups> _groups{"CollectionGroups"};
  StoredValue<int> _hasNewBadge{"HAVE_NEW_BADGE_FLAG"}, _hasNewTheme{"HAVE_NEW_THEME_FLAG"};
};

}  // namespace game
