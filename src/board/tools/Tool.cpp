#include "board/tools/Tool.h"

#include <algorithm>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "app/Lasting.h"
#include "base/Answered.h"
#include "base/Clock.h"
#include "board/Requests.h"
#include "board/clears/BoardClears.h"
#include "board/model/CurrentBoard.h"
#include "board/model/PlayedRound.h"
#include "board/rules/ToolRules.h"
#include "buses/MessageQueue.h"
#include "state/LogHelper.h"

using engine::Task;

namespace game {

namespace {

constexpr int mostBombs = 5, mostBlows = 3;

// What the tool at work has to do.
struct Work {
  std::vector<int> bombed;
  std::map<int, int> moved;
  int chosen = -1;  // -1: the hammer waits for the player's finger
};
Work& My() { return Lasting<Work>(); }

bool FindLongest() {
  My().bombed = rules::GetLongestBlocks(CurrentBoard::GetBoard(), mostBombs);
  return !My().bombed.empty();
}
Task<> Bomb() {
  LogHelper::LogObject(My().bombed);
  BoardClears::RemoveCells(PlayedRound::Current(), My().bombed);
  Post(BombCells{My().bombed});
  co_return;
}

bool Mix() {
  My().moved = rules::ShuffleBlocks(CurrentBoard::GetBoard());
  return true;
}
Task<> ShowMixed() {
  Post(ShuffleBlocks{My().moved});
  co_return;
}

int BlowsLeft() { return std::min(mostBlows, CurrentBoard::CountBlocks(true)); }

Task<> Hammer() {
  // Whoever has taken it with a double tap isn't aiming yet.
  constexpr double beforeFirstBlow = 0.3;
  My().chosen = 0;
  co_await engine::Seconds(beforeFirstBlow);
  int blows = BlowsLeft();
  for (int blow = 1; blow <= blows; ++blow) {
    My().chosen = -1;
    Tool::Find("hammer")->Explain(blow, blows);
    co_await engine::Until([] { return My().chosen >= 0; });
    BoardClears::HitCells(PlayedRound::Current(), {My().chosen});
    co_await engine::Answered([&](engine::Answer seen) {
      Post(StrikeBlock{My().chosen, blow, blows, std::move(seen)});
    });
  }
}

constexpr Tool tools[] = {
    {"bomber", "260003", "260007", "260010", &RoundStatus::ToolChestFigures::bombers, &FindLongest, &Bomb},
    {"hammer", "260004", "260008", "260011", &RoundStatus::ToolChestFigures::hammers,
     [] { return BlowsLeft() > 0; }, &Hammer, true},
    {"shuffle", "260005", "260009", "260012", &RoundStatus::ToolChestFigures::shuffles, &Mix, &ShowMixed},
};

}  // namespace

std::span<const Tool> Tool::All() { return tools; }

const Tool* Tool::Find(std::string_view name) {
  auto found = std::ranges::find(tools, name, &Tool::name);
  return found == std::end(tools) ? nullptr : found;
}

void Tool::Explain(int blow, int blows) const {
  std::map<std::string, std::string> parameters{{"desId", std::string(note)}, {"name", std::string(name)}};
  if (asksForBlocks) {
    parameters["curNums"] = std::to_string(blow);
    parameters["maxNums"] = std::to_string(blows);
  } else {
    parameters["icon"] = "";
  }
  MessageQueue::Post<GameMessage>(GameMessage::SHOW_LIMIT_REWRAD_GUIDE, std::move(parameters));
}

void Tool::Choose(int cell) {
  if (My().chosen < 0 && CurrentBoard::HasBlockAt(cell)) My().chosen = cell;
}

}  // namespace game
