#include "modes/minigames/MiniGameRhythm.h"

#include <algorithm>
#include <climits>
#include <cstdint>
#include <numeric>

#include "base/Random.h"
#include "state/ManagerLocalData.h"
#include "state/ModeOfPlay.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr int easiest = 1;
constexpr std::string_view listName = "CurTargetListIndex", placeName = "CurLevelIndex",
                           nextName = "CurLevel", lastName = "PreLevel", lossesName = "ContinueFailCount";

int LastPlace(const auto& list) { return static_cast<int>(list.size()) - 1; }

// The first place at which the weights add up to the drawn number.
int Draw(const std::vector<int>& weights) {
  int64_t sum = std::accumulate(weights.begin(), weights.end(), int64_t{0});
  int64_t left =
      sum > 0 ? engine::Random::Shared().Int(0, static_cast<int>(std::min<int64_t>(sum, INT_MAX)) - 1) : 0;
  for (size_t place = 0; place < weights.size(); ++place)
    if ((left -= weights[place]) <= 0) return static_cast<int>(place);
  return 0;
}

}  // namespace

std::string MiniGameRhythm::Key(std::string_view name) const {
  return std::string(name == placeName ? _keys.place : _keys.values)
      .append(name)
      .append(ModeOfPlay::Current().Scene());
}
int MiniGameRhythm::Read(std::string_view name) const { return ManagerLocalData::GetIntData(Key(name)); }
void MiniGameRhythm::Write(std::string_view name, int value) const {
  ManagerLocalData::SetInt(Key(name), value);
}

// The configuration may have other lists by now than when this one was drawn.
std::vector<int> MiniGameRhythm::Followed(const Rhythms& rhythms) const {
  std::vector<int> followed;
  if (int last = LastPlace(rhythms.lists); last >= 0)
    followed = rhythms.lists[static_cast<size_t>(std::clamp(Read(listName), 0, last))];
  if (followed.empty()) followed = {1, 2, 3, 4};
  return followed;
}

int MiniGameRhythm::Begin(const Rhythms& rhythms) {
  if (Read(nextName) == 0) {
    Write(listName, std::clamp(Draw(rhythms.weights), 0, std::max(LastPlace(rhythms.lists), 0)));
    Write(nextName, Followed(rhythms).front());
  }
  int difficulty = std::clamp(Read(nextName), easiest, _hardest);
  Write(lastName, difficulty);
  return difficulty;
}

void MiniGameRhythm::Won(const Rhythms& rhythms) {
  Write(lossesName, 0);
  std::vector<int> followed = Followed(rhythms);
  auto place = static_cast<size_t>(std::clamp(Read(placeName), 0, LastPlace(followed)));
  int difficulty = Read(nextName);
  if (difficulty != followed[place]) {
    Write(nextName, std::min(CountOn(difficulty), followed[place]));
  } else if (place + 1 < followed.size()) {
    Write(placeName, static_cast<int>(place) + 1);
    Write(nextName, followed[place + 1]);
  }
}

int MiniGameRhythm::Lost() {
  int losses = CountOn(LossesInARow());
  Write(lossesName, losses);
  return losses;
}

void MiniGameRhythm::GoBackTo(int difficulty) {
  Write(lossesName, 0);
  Write(nextName, difficulty);
}

int MiniGameRhythm::LastDifficulty() const { return Read(lastName); }
int MiniGameRhythm::LossesInARow() const { return Read(lossesName); }

}  // namespace game
