#include "modes/minigames/GlassRound.h"

#include <fmt/format.h>

#include <optional>
#include <string>
#include <utility>

#include "assets/Files.h"
#include "base/Log.h"
#include "board/rows/LevelMap.h"
#include "board/rows/ReadyBlocksManager.h"
#include "host/topics/MiniGameVantorConfig.h"
#include "host/topics/VantorConfig.h"
#include "state/GameGlobals.h"

namespace game {

namespace {

const Between_difficulty& Rhythms() { return *VantorConfig::Instance().Between_difficulty_3d(); }
const Chapter_difficulty& Rules() {
  return MiniGameVantorConfig::Instance().New_chapter_difficulty_3d()->chapter_difficulty;
}

std::vector<Row> ReadRows(int difficulty) {
  std::string address = fmt::format("minigames/game3d/glass-{}", difficulty);
  std::optional<std::string> map = engine::Files::Read(address, ".txt");
  if (!map) engine::Log::Error("{}.txt: expected the rows of a level", address);
  return LevelMap::Read(map.value_or(""));
}

}  // namespace

int GlassRound::Seconds() { return Rules().total_time > 0 ? Rules().total_time : 60; }
int GlassRound::Goal() { return Rules().goal_lines; }
bool GlassRound::IsWon() { return GameGlobals::MiniGameClearedLines >= Goal(); }

void GlassRound::Begin() {
  StopClock();
  _clock.reset();
  int difficulty = _rhythm.Begin(Rhythms());
  _levelId = difficulty * 1000 + 1;
  _rows = ReadRows(difficulty);
}

void GlassRound::PrepareRows() const {
  ReadyBlocksManager& ready = ReadyBlocksManager::Instance();
  ready.ClearData();
  ready.AddRange({_rows.rbegin(), _rows.rend()});
}

void GlassRound::StartClock(TellTime tell) {
  auto isUp = [this] {
    for (auto& action : std::exchange(_timeIsUp, {})) action();
  };
  auto passes = [tell = std::move(tell)](double passed) {
    if (tell) tell(Seconds() - passed, Seconds());
  };
  _clock = Timer::Register(Seconds(), isUp, {.onUpdate = passes});
}

void GlassRound::StopClock() {
  Timer::Cancel(_clock);
  _timeIsUp.clear();
}

bool GlassRound::Rest() {
  if (!_clock || _clock->IsDone() || _clock->IsPaused()) return false;
  _clock->Pause();
  return true;
}

void GlassRound::Won() {
  _rhythm.Won(Rhythms());
  StopClock();
}

void GlassRound::Lost() {
  const SaveContinue_die_strategy& help = VantorConfig::Instance().Save_strategy_3d()->continue_die_strategy;
  if (_rhythm.Lost() >= help.continue_die_times) _rhythm.GoBackTo(help.nextRound_difficulty);
  StopClock();
}

}  // namespace game
