#include "screen/board/ReadyGroup.h"

#include <array>

#include "board/BoardModel.h"
#include "board/neighbours/LineStrategy.h"
#include "buses/MessageQueue.h"
#include "motion/Tween.h"
#include "scene/Object.h"
#include "screen/animation/SpecialStarEff.h"
#include "screen/effects/ReadyRowEffects.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float readyBlocksFadeTime = 0.15f;
constexpr float itemOffsetY = -18;
constexpr float gap = 6;  // between two bars, as on the board

std::string_view BarOf(const Block& block) {
  constexpr std::array<std::string_view, 6> bars = {"ready/plain", "ready/blue", "ready/green",
                                                    "ready/pink",  "ready/red",  "ready/yellow"};
  switch (block.special) {
    case SpecialKind::Rainbow:
      return "ready/rainbow";
    case SpecialKind::Stone:
    case SpecialKind::Ice:
      return "ready/stone";
    default:
      return IsStoneCollect(block.special) ? "ready/stone" : bars[static_cast<size_t>(block.color)];
  }
}

std::string_view IconOf(SpecialKind kind) {
  constexpr std::array<std::string_view, 4> gems = {"item/gem-1", "item/gem-2", "item/gem-3", "item/gem-4"};
  if (kind == SpecialKind::Bronze) return "ready/bronze-mark";
  if (kind == SpecialKind::Gold) return "ready/gold-mark";
  int gem = SpecialStarEff::GemOf(kind);
  return gem > 0 ? gems[static_cast<size_t>(gem - 1)] : std::string_view();
}

}  // namespace

void ReadyGroup::Started() {
  MessageQueue::SubscribeAlone<>(BlocksMessage::RemoveReadyBgIceEff, {this, &ReadyGroup::RemoveReadyBgIceEff},
                                 &Owner());
  if (LineStrategy::Get().IsStrategyOpen()) {
    MessageQueue::SubscribeAlone<Row>(BlocksMessage::UpdateReadyBlocksUI,
                                      {this, &ReadyGroup::UpdateReadyGroupDoFade}, &Owner());
    MessageQueue::SubscribeAlone<>(BlocksMessage::HideReadyBlocksUI, {this, &ReadyGroup::HideReadyGroup},
                                   &Owner());
  } else {
    MessageQueue::SubscribeAlone<Row>(BlocksMessage::ReadyBlocks, {this, &ReadyGroup::UpdateReadyGroup},
                                      &Owner());
  }
}

void ReadyGroup::RemoveReadyBgIceEff() {
  if (auto effects = GameGlobals::CurEffectController<ReadyRowEffects>()) effects->BreakIce();
}

void ReadyGroup::PutBarsAway() {
  for (auto& bar : _shown) _bars.Put(bar.Get());
  _shown.clear();
}

void ReadyGroup::UpdateReadyGroup(const Row& row) {
  PutBarsAway();
  for (const Block& block : row) {
    Object* bar = _bars.Take(Owner(), {BoardModel::CellPosition(block.pos).x + gap / 2, itemOffsetY});
    if (!bar) return;
    Dress(*bar, block);
    _shown.emplace_back(bar);
  }
}

void ReadyGroup::Dress(Object& bar, const Block& block) const {
  bar.SetSize({static_cast<float>(block.length * GameGlobals::CellWidth) - gap, bar.Size().y});
  if (auto image = bar.Get<Image>()) image->SetSprite(BarOf(block));
  Object* icon = bar.Child("icon");
  Image* picture = icon ? icon->Get<Image>() : nullptr;
  if (!picture) return;
  std::string_view name = IconOf(block.special);
  icon->Show(!name.empty());
  if (name.empty()) return;
  picture->SetSprite(name);
  picture->TakeNativeSize();
}

void ReadyGroup::UpdateReadyGroupDoFade(const Row& row) {
  UpdateReadyGroup(row);
  ReadyGroupDoFade(1);
}

void ReadyGroup::HideReadyGroup() {
  ReadyGroupDoFade(0, [this] { PutBarsAway(); });
}

void ReadyGroup::ReadyGroupDoFade(float targetAlpha, std::function<void()> done) {
  Tweens::Stop(Owner());
  Start(Tween::Fade(Owner(), targetAlpha, readyBlocksFadeTime).Then(std::move(done)));
}

}  // namespace game
