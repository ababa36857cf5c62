#include "screen/board/ReadyGroup.h"

#include "board/model/CurrentBoard.h"
#include "board/neighbours/LineStrategy.h"
#include "buses/MessageQueue.h"
#include "motion/Tween.h"
#include "scene/Object.h"
#include "screen/board/BlockLooks.h"
#include "screen/effects/ReadyRowEffects.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float readyBlocksFadeTime = 0.15f;
constexpr float itemOffsetY = -18;
constexpr float gap = 6;  // between two bars, as on the board

}  // namespace

void ReadyGroup::Started() {
  MessageQueue::SubscribeAlone<>(BlocksMessage::RemoveReadyBgIceEff, {this, &ReadyGroup::RemoveReadyBgIceEff},
                                 &Owner());
  if (LineStrategy::Get().IsOn()) {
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
    Object* bar = _bars.Take(Owner(), {CurrentBoard::CellPosition(block.pos).x + gap / 2, itemOffsetY});
    if (!bar) return;
    Dress(*bar, block);
    _shown.emplace_back(bar);
  }
}

void ReadyGroup::Dress(Object& bar, const Block& block) const {
  bar.SetSize({static_cast<float>(block.length * GameGlobals::CellWidth) - gap, bar.Size().y});
  BlockLook look = LookOf(block);
  if (auto image = bar.Get<Image>()) image->SetSprite(look.ready);
  Object* icon = bar.Child("icon");
  Image* picture = icon ? icon->Get<Image>() : nullptr;
  if (!picture) return;
  icon->Show(!look.mark.empty());
  if (look.mark.empty()) return;
  picture->SetSprite(look.mark);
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
