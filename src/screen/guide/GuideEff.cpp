#include "screen/guide/GuideEff.h"

#include "board/model/CurrentBoard.h"
#include "state/GameGlobals.h"

namespace game {

void GuideEff::ShowSlide(std::span<const int> slide, bool withReadyRow) {
  int height = CurrentBoard::StackHeight();
  guideMask->LightRows(height, withReadyRow);
  // In the middle of the free water.
  int middle = (height + CurrentBoard::Rows()) * GameGlobals::CellHeight / 2;
  tip->Owner().SetPosition({0, static_cast<float>(GameGlobals::BoardOriginY + middle)});
  tip->Owner().Hide();
  goals->Hide();
  pointer->Show(slide[0], slide[1]);
}

void GuideEff::UpdateText(std::string_view id) {
  tip->Owner().Show(!id.empty());
  tip->SetType(GuideText::Type::Center);
  tip->SetText(id);
}

}  // namespace game
