#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "ads/services/AdServices.h"

namespace game {

// Tells the phone of each video that the player saw or clicked, with the time that lay between the two.
class VideoRecords {
 public:
  void Shown(const AdInfo& ad, std::string_view entrance);
  void Clicked(const AdInfo& ad, std::string_view entrance);

 private:
  struct Times {
    std::optional<int64_t> shown, clicked;
  };
  std::map<std::string, Times> _times;  // by ad unit
};

}  // namespace game
