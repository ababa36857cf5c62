#pragma once

namespace game {

// Makes this room's components known to templates: <LoadingDialog>, <NamedDialog> ...
void AddServiceKinds();

}  // namespace game
