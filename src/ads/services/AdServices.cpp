#include "ads/services/AdServices.h"

#include <algorithm>
#include <cctype>

namespace game {

bool IsGoogle(std::string_view network) {
  std::string name(network);
  std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
  return name.find("admob") != name.npos || name.find("google") != name.npos || name.find("adx") != name.npos;
}

}  // namespace game
