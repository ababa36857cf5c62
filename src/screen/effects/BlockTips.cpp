#include "screen/effects/BlockTips.h"

#include "scene/Template.h"
#include "screen/board/BlockItem.h"
#include "screen/decor/BlockNote.h"
#include "state/neighbours/Reports.h"

namespace game {

using namespace engine;

namespace {

// Tells that the player has read it, before the round goes on.
Answer Reported(std::string_view event, Answer closed) {
  return Answer([event, closed] { Reports::Get().TopicEvent("topic-8gaavye75", event); });
}

const Shows<BlockTips, ExplainIce, ExplainBronze, ExplainStone> shows;

}  // namespace

void BlockTips::Show(const ExplainIce& ice, Answer closed) {
  if (BlockAt(ice.cell)) Explain(ice.cell, "110020", Reported("tutorial_frozenblock_end", std::move(closed)));
}
void BlockTips::Show(const ExplainBronze& bronze, Answer closed) {
  if (BlockAt(bronze.cell))
    Explain(bronze.cell, "110019", Reported("tutorial_splitblock_end", std::move(closed)));
}
void BlockTips::Show(const ExplainStone& stone, Answer closed) {
  if (BlockAt(stone.cell)) Explain(stone.cell, "stone-tip", std::move(closed));
}

void BlockTips::Explain(int cell, std::string_view words, Answer closed) {
  Object* made = Stage().effGroup ? Object::Make(Templates::Find("IceTip"), Stage().effGroup.Get()) : nullptr;
  BlockNote* tip = made ? made->Get<BlockNote>() : nullptr;
  if (!tip) return;
  tip->UpdateTip(BlockAt(cell)->Owner());
  tip->UpdateText(words);
  tip->SetEndCallback(std::move(closed));
}

}  // namespace game
