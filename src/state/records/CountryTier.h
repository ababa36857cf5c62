#pragma once
#include <algorithm>
#include <array>
#include <string_view>

namespace game {

// What an ad is worth where the player lives: 1 is the dearest group of countries, 0 stands for all that are
// in none.
inline int CountryTier(std::string_view country) {
  constexpr std::array<std::string_view, 4> tiers = {
      "US JP", "AU CA GB DE FR CH NO NZ SG LI SE DK FI TO",
      "AE AT BE BM BR BW CK CR CZ EE ES GI GR HK HU IE IL IS IT KE KR LU MO MT MW MY NG NL PA PG PL PR PT RO "
      "RU SA SI SK TD TW ZA ZM",
      "AD AG AI AL AM AO AR BB BF BG BH BO BS BY BZ CF CL CM CN CO CY DO EC ET FJ GD GE GF GH GT GU GY HN HT "
      "ID IN IQ JM KG KH KW KZ LB LC LK LR LS LT LV MA MC MD MG MM MS MU MV MX MZ NI OM PE PF PH PK PY QA SB "
      "SC SL SM SN SO SR SV SZ TG TH TR TT TZ UA UG UY UZ VC VN ZW"};
  if (country.size() != 2) return 0;
  auto found = std::ranges::find_if(
      tiers, [&](std::string_view countries) { return countries.find(country) != countries.npos; });
  return found == tiers.end() ? 0 : static_cast<int>(found - tiers.begin()) + 1;
}

}  // namespace game
