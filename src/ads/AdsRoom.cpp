#include "ads/AdsRoom.h"

#include <memory>

#include "ads/GameAds.h"
#include "app/Lasting.h"
#include "tasks/MainThreadTask.h"

namespace game {

void AdsRoom::Open(AdServices& services) {
  MainThreadTask::Initialize();  // the services may speak from their own threads
  auto& ads = Lasting<std::unique_ptr<GameAds>>();
  ads = std::make_unique<GameAds>(services);
  Ads::Register(ads.get());
}

}  // namespace game
