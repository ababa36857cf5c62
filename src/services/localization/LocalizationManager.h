#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "app/Singleton.h"
#include "host/neighbours/Texts.h"
#include "services/localization/TextTable.h"

namespace game {

// The game's languages. Texts lie in content/texts/, a file for each language; a text that is missing there
// is said in English. Labels with an id follow when the player's language changes; code that needs the words
// themselves asks here.
class LocalizationManager : public Singleton<LocalizationManager>, public Texts {
 public:
  LocalizationManager();
  ~LocalizationManager() override;

  // "" when nobody knows the text.
  std::string GetString(std::string_view key) override;
  std::string GetString(std::string_view key, std::string_view argument);  // stands for {0}
  std::string GetString(std::string_view key, int argument);

  // Which of the languages the phone speaks; English when the game doesn't know its language.
  static int GetAvailableLocalesIndex();
  void SelectLocale(int index);
  static int LocaleCount();
  void LoadLocalization() override;
  int YearAsCounted(int year) const;  // Thai calendars are far ahead

  std::string_view GetSelectedCode() const;  // "en", "zh-Hans"
  bool IsChinese() const;
  bool IsEnglish() const;
  // A download may bring a font for the titles of the player's language; none: they look like all texts.
  std::optional<std::filesystem::path> GetTitleBundleFontAsset() const;

 private:
  const std::string* Find(std::string_view key);
  std::string GetBundlePath() const;
  void ChooseFonts() const;

  int _selected = 0;
  TextTable _texts, _english;
  TextTable _stringTable;  // the downloaded ones
};

}  // namespace game
