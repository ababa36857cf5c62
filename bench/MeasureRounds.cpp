// Plays rounds by itself and tells how they went: how long they last and what they bring to players of
// different skill, and how fast the round's logic is. From the project's folder: build/release/measure_rounds
// [rounds]
#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>

#include "app/Resets.h"
#include "board/headless/AutoPlayer.h"
#include "board/headless/HeadlessGame.h"
#include "board/model/CurrentBoard.h"
#include "board/rows/ReadyBlocksManager.h"
#include "board/rows/RowGeneration.h"
#include "board/rules/BoardSimulator.h"
#include "host/LocalHost.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"

using namespace game;

namespace {

// Lets automatic players of different skill play whole rounds without a screen and prints how
// slides and scores are spread. MeasurePlayer runs PlayRound once for each seed and sums up the
// results with Share. Each round installs the game anew and resets it afterwards, so none builds
// on the one before. At the end the simulator is timed by itself on a prepared board.
struct Player {
  const char* name;
  AutoPlayer::Kind kind;
  int best;  // the score to beat: better players get less help
};

struct Result {
  int slides = 0, score = 0;
  double seconds = 0;  // of real time, without the player's thinking
};

double Now() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// What the host configures makes the game easier or harder.
std::filesystem::path settings;

Result PlayRound(const Player& player, int seed) {
  // An end for rounds that a good player would keep going.
  constexpr int mostSlides = 3000;
  HeadlessGame::Install("content", static_cast<uint64_t>(seed));
  ManagerLocalData::SetInt("SCORE_CUR", 0);
  ManagerLocalData::SetInt("SCORE_BEST", player.best);
  LocalHost phone = settings.empty() ? LocalHost() : LocalHost::FromFile(settings);
  Host::Use(&phone);
  HeadlessGame::Start();
  Result result;
  while (!HeadlessGame::IsRoundOver() && result.slides < mostSlides) {
    const std::vector<Row>& ready = ReadyBlocksManager::Instance().GetReadyBlocksData();
    Move move =
        AutoPlayer::Choose(player.kind, CurrentBoard::GetBoard(), ready.empty() ? Row() : ready.front());
    // A slide given by the row generation goes before the player's own choice.
    if (auto shown = RowGeneration::MovieSlide()) move = *shown;
    double begin = Now();
    // A slide that is not accepted ends the round and is not counted.
    if (!HeadlessGame::Slide(move)) break;
    result.seconds += Now() - begin;
    ++result.slides;
  }
  result.score = PlayerProfile::CurScore();
  // The reset still runs with the phone in use. The host lets go of it afterwards, before the
  // local object ends.
  Resets::Run();
  Host::Use(nullptr);
  return result;
}

template <class T>
T Share(std::vector<T> values, double share) {
  std::ranges::sort(values);
  // Rounds down: among 100 values the shares 0.1, 0.5 and 0.9 take indexes 9, 49 and 89. There
  // must be at least one value.
  return values[static_cast<size_t>(share * static_cast<double>(values.size() - 1))];
}

void MeasurePlayer(const Player& player, int rounds) {
  std::vector<int> slides, scores;
  double seconds = 0;
  int all = 0;
  // Every player gets the same seeds, so differences come from skill and best score.
  for (int seed = 1; seed <= rounds; ++seed) {
    Result result = PlayRound(player, seed);
    slides.push_back(result.slides);
    scores.push_back(result.score);
    seconds += result.seconds;
    all += result.slides;
  }
  fmt::print("{:<28} slides {:>4} {:>4} {:>4}   score {:>6} {:>6} {:>6}   100 slides in {:.3f} s\n",
             player.name, Share(slides, 0.1), Share(slides, 0.5), Share(slides, 0.9), Share(scores, 0.1),
             Share(scores, 0.5), Share(scores, 0.9), seconds * 100 / std::max(1, all));
}

void MeasureSimulator() {
  Board board;
  // Blocks of two fill each row, except that the pair with the gap becomes a single. In row 1 the
  // gap is 3, so a single lies at 10 and 11 stays empty; in row 2 it is 6, so the single lies at
  // 23 and 22 stays empty.
  for (int row = 0; row < board.Rows(); ++row)  // a gap in each row, now here, now there
    for (int column = 0, gap = row * 3 % 8; column < Board::columns; column += 2)
      board.Put(
          {.length = column == gap || column + 1 == gap ? 1 : 2, .pos = row * 8 + column + (column == gap)});
  constexpr int times = 10000;
  double begin = Now();
  int found = 0;
  // Summing and printing the results keeps the work from being optimised away.
  for (int i = 0; i < times; ++i) found += BoardSimulator::Explore(board).blocksWithClears;
  fmt::print("every slide of a full board: {:.1f} microseconds ({})\n", (Now() - begin) * 1e6 / times,
             found / times);
}

}  // namespace

int main(int count, char** arguments) {
  int rounds = count > 1 ? std::atoi(arguments[1]) : 100;
  // An optional second argument names the host's settings; PlayRound reads it for each round.
  if (count > 2) settings = arguments[2];
  fmt::print(
      "{} rounds each; a tenth of them stay below the first figure, half below the second, a tenth is above "
      "the "
      "third\n",
      rounds);
  for (const Player& player : {Player{"careless, new", AutoPlayer::Kind::Careless, 0},
                               {"careful, new", AutoPlayer::Kind::Careful, 0},
                               {"careful, best 20000", AutoPlayer::Kind::Careful, 20000},
                               {"thinks ahead, new", AutoPlayer::Kind::ThinksAhead, 0},
                               {"thinks ahead, best 20000", AutoPlayer::Kind::ThinksAhead, 20000}})
    MeasurePlayer(player, rounds);
  MeasureSimulator();
  Resets::Run();
}
