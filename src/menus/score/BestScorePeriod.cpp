#include "menus/score/BestScorePeriod.h"

#include <array>

#include "board/round/BestScores.h"
#include "state/scores/PeriodBests.h"

namespace game {

namespace {

constexpr std::array<BestScorePeriod, 5> periods = {{
    {"110032", "110027", "crown/day"},
    {"110033", "110028", "crown/week"},
    {"110034", "110029", "crown/month"},
    {"110035", "110030", "crown/year"},
    {"110036", "110031", "crown/ever"},
}};

}  // namespace

bool BestScorePeriod::AreGoals() { return bestScores->isOn; }

const BestScorePeriod* BestScorePeriod::Of(BestScoreType period) {
  auto place = static_cast<size_t>(period);
  return place < periods.size() ? &periods[place] : nullptr;
}

BestScoreType BestScorePeriod::Named(std::string_view name) {
  for (size_t place = 0; place < periods.size(); ++place)
    if (auto period = static_cast<BestScoreType>(place); NameOf(period) == name) return period;
  return BestScoreType::None;
}

}  // namespace game
