#include "app/FrameworkRoom.h"

#include "tasks/MainThreadTask.h"
#include "utility/async/AwaitAsync.h"

namespace game {

void FrameworkRoom::Open() {
  OVF::Tasks::MainThreadTask::Initialize();
  Utility::AwaitAsync::InitContext();
}

}  // namespace game
