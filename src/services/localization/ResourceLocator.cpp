#include "services/localization/ResourceLocator.h"

#include <algorithm>
#include <string_view>

#include "state/ManagerLocalData.h"

namespace game {

std::string ResourceLocator::GetLanguageCode() {
  static constexpr std::string_view known[] = {"en", "in", "th", "ko", "zh", "es", "it", "sv",
                                               "fr", "de", "fi", "ar", "pt", "hi", "ja"};
  std::string code = ManagerLocalData::GetStringData(ManagerLocalData::LOCALE_COUNTRY_CODE, "en");
  return std::ranges::find(known, code) == std::end(known) ? "en" : code;
}

}  // namespace game
