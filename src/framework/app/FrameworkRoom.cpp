#include "app/FrameworkRoom.h"

#include "input/LongPressEvent.h"
#include "scene/Kinds.h"
#include "storage/AutoSaveManager.h"
#include "tasks/MainThreadTask.h"
#include "utility/async/AnimatorAwaiters.h"
#include "utility/async/AwaitAsync.h"

namespace game {

void FrameworkRoom::Open() {
  OVF::Tasks::MainThreadTask::Initialize();
  Utility::AwaitAsync::InitContext();
  OVF::AutoSaveManager::Instance();

  engine::ComponentKind::Add<OVF::LongPressEvent, Utility::AnimatorStateEnterAwaiter,
                             Utility::AnimatorStateExitAwaiter>();
}

}  // namespace game
