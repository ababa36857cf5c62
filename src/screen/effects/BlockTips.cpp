#include "screen/effects/BlockTips.h"

#include "scene/Template.h"
#include "screen/board/BlockItem.h"
#include "screen/decor/BlockNote.h"
#include "screen/effects/EffectStage.h"

namespace game {

using namespace engine;

void BlockTips::ExplainIce(const BlockItem& item, Answer closed) { Show("110020", item, std::move(closed)); }
void BlockTips::ExplainCut(const BlockItem& item, Answer closed) { Show("110019", item, std::move(closed)); }
void BlockTips::ExplainStone(const BlockItem& item, Answer closed) {
  Show("stone-tip", item, std::move(closed));
}

void BlockTips::Show(std::string_view words, const BlockItem& item, Answer closed) {
  Object* made = Stage().effGroup ? Object::Make(Templates::Find("IceTip"), Stage().effGroup.Get()) : nullptr;
  BlockNote* tip = made ? made->Get<BlockNote>() : nullptr;
  if (!tip) return;
  tip->UpdateTip(item.Owner());
  tip->UpdateText(words);
  tip->SetEndCallback(std::move(closed));
}

}  // namespace game
