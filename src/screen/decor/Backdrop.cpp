#include "screen/decor/Backdrop.h"

#include "board/modes/GameMode.h"
#include "scene/World.h"
#include "screen/decor/Themes.h"

namespace game {

using engine::Object;

void Backdrop::RefreshAll() {
  for (Backdrop* backdrop : engine::World::All<Backdrop>()) backdrop->Refresh();
}

void Backdrop::Refresh() {
  int theme = GameMode::Current().Theme();
  if (theme == 0 || theme == _shown || !Themes::IsHere(theme)) return;
  while (Owner().ChildCount() > 0) Owner().Children().front()->Destroy();
  Themes::Make(theme, Owner());
  _shown = theme;
}

}  // namespace game
