#include "screen/effects/BlockTips.h"

#include "scene/Template.h"
#include "screen/board/BlockItem.h"
#include "screen/decor/IceTip.h"
#include "screen/effects/EffectStage.h"

namespace game {

using namespace engine;

void BlockTips::ShowIceTipEff(const BlockItem& item, Answer closed) {
  Show("110020", item, std::move(closed));
}
void BlockTips::ShowSpiltTipEff(const BlockItem& item, Answer closed) {
  Show("110019", item, std::move(closed));
}
void BlockTips::ShowStoneTipEff(const BlockItem& item, Answer closed) {
  Show("stone-tip", item, std::move(closed));
}

void BlockTips::Show(std::string_view words, const BlockItem& item, Answer closed) {
  Object* made = _stage.effGroup ? Object::Make(Templates::Find("IceTip"), _stage.effGroup.Get()) : nullptr;
  IceTip* tip = made ? made->Get<IceTip>() : nullptr;
  if (!tip) return;
  tip->UpdateTip(item.Owner());
  tip->UpdateText(words);
  tip->SetEndCallback(std::move(closed));
}

}  // namespace game
