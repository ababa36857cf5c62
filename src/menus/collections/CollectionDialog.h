#pragma once
#include <map>
#include <string>
#include <vector>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "modes/collection/CollectionRegistry.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// Everything that the player has won and what he can still win: badges in groups, wallpapers, and the latest
// three on a shelf.
class CollectionDialog : public NamedDialog {
 public:
  engine::Ref<engine::Object> badges, themes;              // the two pages ...
  engine::Ref<engine::Object> badgeContent, themeContent;  // ... and what is scrolled in them
  engine::Ref<engine::Image> badgeTab, themeTab;
  engine::Ref<engine::Label> badgeTitle, themeTitle;
  engine::Ref<engine::Object> newTheme;  // a mark on the tab
  engine::Ref<engine::Object> latest;
  Fields(badges, themes, badgeContent, themeContent, badgeTab, themeTab, badgeTitle, themeTitle, newTheme,
         latest)

  static constexpr bool staysWhenOpenedAgain = true;

  void Opened(
      std::string_view word);  // "badge events", or only "menu": the page, and where the player comes from
  void Destroyed() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "page" with its name

 private:
  using Kind = CollectionRegistry::Kind;

  void FetchPictures();
  void Refresh();
  void Clear();
  void ShowPage(Kind kind);
  void AddBadge(int id, bool isCollected, const std::string& group);
  void AddTheme(int id, bool isCollected);
  void AddLatest();

  std::string _entrance;
  std::map<std::string, engine::Ref<engine::Object>> _groups;  // by the id of their title
};

}  // namespace game
