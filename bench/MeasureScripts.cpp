// Tells what the line strategy's scripts do to a round: how long rounds last in each of them, for players of
// different skill. From the project's folder: build/release/measure_scripts [rounds]
#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <numeric>

#include "app/Resets.h"
#include "board/headless/AutoPlayer.h"
#include "board/headless/HeadlessGame.h"
#include "board/model/CurrentBoard.h"
#include "board/rows/ReadyBlocksManager.h"
#include "host/LocalHost.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "strategy/StrategyRoom.h"

using namespace game;

namespace {

struct Player {
  const char* name;
  AutoPlayer::Kind kind;
  int best;
};

struct Result {
  int slides = 0, score = 0;
};

Result PlayRound(const Player& player, std::string_view script, uint64_t seed) {
  constexpr int most = 2000;
  HeadlessGame::Install("content", seed);
  for (auto [key, value] :
       {std::pair{"SCORE_CUR", 0}, {"SCORE_BEST", player.best}, {"IS_MOVIE_MODE_SHOWED", 1}})
    ManagerLocalData::SetInt(key, value);
  LocalHost phone = LocalHost::FromFile("content/host/settings.json");
  std::string target = player.best > 0 ? "\"lt_best_score\"" : "1000";
  phone.Set("topic-8w727xysx/macro_strategy",
            fmt::format(R"([{{"ts":{},"script_cycle":["{}"]}}])", target, script));
  if (script.empty()) phone.Set("topic-8w727xysx/settings", R"({"switch":true,"available_round":[]})");
  Host::Use(&phone);
  StrategyRoom::Open();
  HeadlessGame::Start();
  Result result;
  while (!HeadlessGame::IsRoundOver() && result.slides < most) {
    const std::vector<Row>& ready = ReadyBlocksManager::Instance().GetReadyBlocksData();
    Row next = ready.empty() ? Row() : ready.front();
    if (!HeadlessGame::Slide(AutoPlayer::Choose(player.kind, CurrentBoard::GetBoard(), next))) break;
    ++result.slides;
  }
  result.score = PlayerProfile::CurScore();
  Resets::Run();
  Host::Use(nullptr);
  return result;
}

void Measure(const Player& player, std::string_view script, int rounds) {
  std::vector<int> slides, scores;
  for (int round = 1; round <= rounds; ++round) {
    Result result = PlayRound(player, script, static_cast<uint64_t>(round));
    slides.push_back(result.slides);
    scores.push_back(result.score);
  }
  std::ranges::sort(slides);
  std::ranges::sort(scores);
  fmt::print("{:<26} {:<8} median {:>4}   mean {:>6.1f}   median score {:>6}\n", player.name,
             script.empty() ? "(chance)" : script, slides[slides.size() / 2],
             std::accumulate(slides.begin(), slides.end(), 0.0) / rounds, scores[scores.size() / 2]);
}

}  // namespace

int main(int count, char** arguments) {
  int rounds = count > 1 ? std::max(1, std::atoi(arguments[1])) : 300;
  fmt::print("slides until the round is over, and its score, {} rounds each\n", rounds);
  for (const Player& player : {Player{"careless, new", AutoPlayer::Kind::Careless, 0},
                               {"careful, new", AutoPlayer::Kind::Careful, 0},
                               {"careful, best 5000", AutoPlayer::Kind::Careful, 5000},
                               {"careful, best 20000", AutoPlayer::Kind::Careful, 20000}})
    for (const char* script : {"", "calm", "wave", "storm"}) Measure(player, script, rounds);
}
