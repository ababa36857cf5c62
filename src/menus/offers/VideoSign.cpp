#include "menus/offers/VideoSign.h"

#include "canvas/Label.h"
#include "scene/Object.h"
#include "state/neighbours/Ads.h"

namespace game {

void VideoSign::Created() {
  if (!Ads::Get().HasVideos()) return;
  icon->SetSprite("icon/video");
  icon->TakeNativeSize();
  icon->Owner().Show();
  if (!words.empty()) Owner().Part<engine::Label>().SayWords(words);
}

}  // namespace game
