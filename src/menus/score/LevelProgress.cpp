#include "menus/score/LevelProgress.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/Tools.h"
#include "board/model/BoardTables.h"
#include "buses/Announce.h"
#include "motion/Tween.h"
#include "state/Announcements.h"
#include "state/GameGlobals.h"

namespace game {

using engine::Tween;
using engine::Tweens;

namespace {

constexpr float countSeconds = 0.5f;
constexpr float narrowestBar = 10;

}  // namespace

void LevelProgress::Reset() {
  Tweens::Stop(_counting);
  _oldLevel = 1;
  ShowLevel(1);
  Show(0, false);
}

void LevelProgress::Show(int score, bool isCountedUp) {
  int level = BoardTables::LevelForScore(score);
  if (level > _oldLevel) {
    _oldLevel = level;
    ShowLevel(level);
    Start(
        Tween::Row(&Owner()).Wait(0.1f).Call([] { Announce(RoundProgressed{RoundProgressed::By::Level}); }));
  }

  int goal = BoardTables::ScoreForNextLevel(level), points = score;
  if (GameGlobals::LevelProgressVersion == "1") {  // each level counts from its own beginning
    int beginning = BoardTables::ScoreForLevel(level);
    if (goal <= beginning) beginning = BoardTables::ScoreForLevel(level - 1);  // the last one stays full
    goal -= beginning;
    points -= beginning;
  }
  points = std::min(points, goal);

  Tweens::Stop(_counting);
  if (!isCountedUp) return Write(points, goal);
  if (points >= _points) return CountTo(points, goal, countSeconds);
  // A level is done: its bar fills up before the next one begins.
  int done = BoardTables::ScoreForLevel(level) - BoardTables::ScoreForLevel(level - 1);
  CountTo(done, done, countSeconds / 2, [this, points, goal] {
    _points = 0;
    CountTo(points, goal, countSeconds / 2);
  });
}

void LevelProgress::ShowLevel(int level) {
  if (textLevel) textLevel->SayWords("110003", {{"0", fmt::format("{:02}", level)}});
}

void LevelProgress::CountTo(int points, int goal, float seconds, std::function<void()> then) {
  auto show = [this, goal](float value) { Write(static_cast<int>(value), goal); };
  _counting = Start(Tween::Value(&Owner(), static_cast<float>(_points), static_cast<float>(points), seconds,
                                 std::move(show))
                        .With(engine::Ease::Linear)
                        .Unscaled()
                        .Then(std::move(then)));
}

void LevelProgress::Write(int points, int goal) {
  _points = points;
  if (textProgress)
    textProgress->Say(fmt::format("{}/{}", Tools::NumToStandard(points), Tools::NumToStandard(goal)));
  if (!barProgress) return;
  barProgress->Show(points > 0);
  engine::Vec2 full = barProgress->Parent()->Size();
  // Beyond the last level there is nothing left to reach.
  float share = goal > 0 ? static_cast<float>(points) / static_cast<float>(goal) : _oldLevel > 1 ? 1 : 0;
  barProgress->SetSize({std::max(full.x * std::clamp(share, 0.f, 1.f), narrowestBar), barProgress->Size().y});
}

}  // namespace game
