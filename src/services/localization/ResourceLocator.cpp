/*
 * Keeps the player's language code in the local data. Any code is stored as given and checked only
 * when read: "da" stays stored but is read as "en", as is a code that was never set.
 */
#include "services/localization/ResourceLocator.h"

#include <algorithm>
#include <string_view>

#include "state/ManagerLocalData.h"

namespace game {

namespace {

constexpr std::string_view languageKey = "LOCALE_COUNTRY_CODE";

}  // namespace

void ResourceLocator::SetLanguageCode(std::string_view code) {
  ManagerLocalData::SetStringData(languageKey, code);
}

std::string ResourceLocator::GetLanguageCode() {
  static constexpr std::string_view known[] = {"en", "in", "th", "ko", "zh", "es", "it", "sv",
                                               "fr", "de", "fi", "ar", "pt", "hi", "ja"};
  std::string code = ManagerLocalData::GetStringData(languageKey, "en");
  return std::ranges::find(known, code) == std::end(known) ? "en" : code;
}

}  // namespace game
