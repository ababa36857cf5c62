#pragma once
#include <string_view>

#include "board/round/RoundEnd.h"
#include "host/topics/RemoteRecord.h"

namespace game {

// Whether a round's result leads to the mini games and to the daily challenge.
struct ResultWays {
  bool areOn = false;
  Fields(areOn)
  static ResultWays Read(const Topic& topic) {
    return {topic.IsOn("shortcut_icons_strategy/result_page_shortcut_show_switch")};
  }
  // From which page somebody has taken one of them.
  static std::string_view PageType() { return RoundEnd::Result().isBest ? "best_score" : "normal_result"; }
};
inline RemoteRecord<ResultWays> resultWays{"jrypr-1anc2nuzr"};

}  // namespace game
