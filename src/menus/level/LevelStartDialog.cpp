#include "menus/level/LevelStartDialog.h"

#include <algorithm>

#include "app/Tools.h"
#include "base/Clock.h"
#include "board/modes/GameMode.h"
#include "buses/Announce.h"
#include "menus/Announcements.h"
#include "menus/level/LevelHeader.h"
#include "modes/journey/JourneyProgress.h"
#include "modes/level/PlayedLevel.h"
#include "motion/Animator.h"
#include "scene/Template.h"
#include "services/audio/ManagerAudio.h"
#include "state/GameGlobals.h"

using namespace engine;

namespace game {

namespace {

constexpr double readingSeconds = 2;
constexpr double windowSeconds = 0.5;  // the window is gone before the goals fly
constexpr double betweenItems = 0.1, lastFlightSeconds = 0.5;
constexpr float itemWidth = 180;

struct Difficulty {
  std::string_view words;
  Color color;
};
constexpr Difficulty difficulties[] = {{"140055", {0.01f, 0.71f, 0.58f}},
                                       {"140056", {0.09f, 0.60f, 1}},
                                       {"140057", {0.90f, 0.51f, 0.01f}},
                                       {"140058", {0.81f, 0.15f, 0.21f}},
                                       {"140065", {0.08f, 0, 0.17f}}};

}  // namespace

void LevelStartDialog::Opened(std::string_view played) {
  if (played.empty()) return ShowGoal();
  title->SayWords("140054");
  size_t space = std::min(played.find(' '), played.size());
  gameName->SayWords(std::string(played.substr(0, space)));
  game->Show();
  int hardness = Tools::ParseInt(played.substr(std::min(space + 1, played.size())));
  if (hardness < 1) return;
  const Difficulty& known =
      difficulties[std::min<size_t>(static_cast<size_t>(hardness), std::size(difficulties)) - 1];
  badge->color = known.color;
  difficulty->SayWords(known.words);
}

void LevelStartDialog::ShowGoal() {
  if (JourneyProgress::Instance().IsInInsertedLevel()) title->SayWords("140059");
  auto level = dynamic_cast<PlayedLevel*>(GameMode::Current().Goal());
  if (!level) return;
  const LevelGoal& goal = level->Goal();
  if (goal.condition == WinCondition::Collection) return ShowItems();
  bool isScore = goal.condition == WinCondition::Score;
  target->SayWords(isScore ? "140027" : "140026", {{"0", std::to_string(isScore ? goal.score : goal.rows)}});
  target->Owner().Show();
}

void LevelStartDialog::ShowItems() {
  const LevelGoal::Items& items = dynamic_cast<PlayedLevel&>(*GameMode::Current().Goal()).Goal().items;
  float left = -itemWidth * (static_cast<float>(items.size()) - 1) / 2;
  for (auto& [kind, count] : items) {
    Object* item = Object::Make(Templates::Find("GoalEntry"), goals.Get());
    if (!item) return;
    item->SetPosition({left + itemWidth * static_cast<float>(_items.size()), 0});
    item->Part<GoalEntry>().Set(kind, count);
    _items.emplace_back(item->Get<GoalEntry>());
  }
}

Task<> LevelStartDialog::ShowAndLeave() {
  ManagerAudio::PlaySound("sound_events_level_goal_show");
  co_await BeRead(readingSeconds);
  for (auto& item : _items)
    if (item) item->Owner().MoveKeepingPlace(&Owner());  // they stay when the window goes
  Owner().Part<Animator>().Play("leave");
  co_await Seconds(windowSeconds);
  if (_items.empty()) Announce(TargetAppears{});
  co_await LetItemsFly();
  Owner().Destroy();
}

Task<> LevelStartDialog::LetItemsFly() {
  auto screen = GameGlobals::PlayDialog<Component>();
  auto header = screen ? screen->Owner().GetBelow<LevelHeader>() : nullptr;
  for (auto item = _items.rbegin(); item != _items.rend(); ++item) {
    if (!*item) continue;
    GoalCounter* counter = header ? header->CounterOf((*item)->Kind()) : nullptr;
    if (!counter) continue;
    (*item)->FlyTo(counter->Owner().ScreenPosition());
    co_await Seconds(betweenItems);
  }
  if (!_items.empty()) co_await Seconds(lastFlightSeconds);
}

}  // namespace game
