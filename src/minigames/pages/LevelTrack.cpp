#include "minigames/pages/LevelTrack.h"

#include <fmt/format.h>

#include <algorithm>

#include "scene/Template.h"

namespace game {

namespace {

constexpr int levelsInSight = 6;
constexpr float smallestStep = 95;
constexpr engine::Color behind{0.58f, 0.341f, 0.851f}, here{0.965f, 0.753f, 0.161f},
    ahead{0.831f, 0.698f, 0.988f};

}  // namespace

void LevelTrack::Show(int levels, int current, const std::vector<int>& gifts) {
  float inSight = window->Owner().Size().x;
  float step = levels > levelsInSight ? smallestStep : inSight / static_cast<float>(std::max(levels, 1));
  current = std::min(current, levels);
  way->SetSize({step * static_cast<float>(levels), way->Size().y});
  // A good part of the step to the player's own level counts as gone.
  passed->Owner().SetSize({step * (static_cast<float>(current) - 0.6f), passed->Owner().Size().y});
  for (int level = 1; level <= levels; ++level)
    AddLevel(level, current, step * (static_cast<float>(level) - 0.5f), std::ranges::count(gifts, level) > 0);
  endless->SetSprite(current == levels ? "minigame/level-endless-here" : "minigame/level-endless-later");
  float farthest = std::max(way->Size().x - inSight, 0.f);
  window->ScrollTo({std::clamp(step * static_cast<float>(current) - inSight / 2, 0.f, farthest), 0});
}

void LevelTrack::AddLevel(int level, int current, float at, bool hasGift) {
  engine::Object* node = engine::Object::Make(engine::Templates::Find("MiniGameLevelNode"), way.Get());
  if (!node) return;
  node->place.offset = {at, 0};
  auto& number = node->Part<engine::Label>("number");
  number.Say(fmt::to_string(level));
  number.color = level < current ? behind : level == current ? here : ahead;
  node->Part("dot").Show(!hasGift);
  node->Part("gift").Show(hasGift);
  if (!hasGift) return;
  bool isTaken = level < current;
  node->Part<engine::Image>("gift").SetSprite(isTaken            ? "minigame/level-gift-done"
                                              : level == current ? "minigame/level-gift-here"
                                                                 : "minigame/level-gift-later");
  node->Part<engine::Image>("gift/icon")
      .SetSprite(isTaken ? "minigame/level-gift-open" : "minigame/level-gift");
  node->Part("gift/tick").Show(isTaken);
}

}  // namespace game
