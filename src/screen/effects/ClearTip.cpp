#include "screen/effects/ClearTip.h"

#include "board/model/CurrentBoard.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/board/BlockItem.h"
#include "screen/effects/EffectStage.h"
#include "services/audio/ManagerAudio.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr std::string_view nudge = "clearTipEff";
constexpr float lean = 20;
constexpr Vec2 outlineMargin{24, 24};

Ref<Object> Made(std::string_view address, Object& parent) {
  return Object::Make(Templates::Find(address), &parent);
}

void Outline(Object& outline, Object& block) {
  outline.MoveTo(&block);
  outline.SetSize(block.Size() + outlineMargin);
  outline.SetPosition(block.Size() / 2);
  outline.Show();
}

}  // namespace

void ClearTip::Show(BlockItem& item, const Move& move, BlockItem* gold) {
  if (!Stage().effGroup) return;
  Hide();
  if (!_marker) _marker = Made("ClearTipEff", *Stage().effGroup);
  if (!_target) _target = Made("ClearTipTarget", *Stage().effGroup);
  if (!_marker || !_target) return;
  _item = item;
  Object& block = item.Owner();

  Outline(*_marker, block);

  _target->SetSize(block.Size());
  _target->SetPosition(block.Position() + block.Size() / 2 +
                       Vec2{static_cast<float>(move.dx * GameGlobals::CellWidth), 0});
  _target->Show();

  if (gold && gold != &item) {
    if (!_gold) _gold = Made("ClearTipGold", *Stage().effGroup);
    if (_gold) Outline(*_gold, gold->Owner());
  }
  EffectStage::Nudge(block, move.dx > 0 ? lean : -lean, nudge);
  ManagerAudio::PlaySound("hint");
}

void ClearTip::Hide() {
  if (!IsShowing()) return;
  Tweens::Stop(nudge);
  ManagerAudio::StopSound("hint");
  if (_item)
    _item->Owner().SetPosition(
        {CurrentBoard::CellPosition(_item->GetPosIndex()).x, _item->Owner().Position().y});
  _item = nullptr;
  _target->Hide();
  for (Object* outline : {_marker.Get(), _gold.Get()}) {
    if (!outline) continue;
    outline->Hide();
    outline->MoveTo(Stage().effGroup.Get());
  }
}

}  // namespace game
