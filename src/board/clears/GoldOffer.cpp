#include "board/clears/GoldOffer.h"

#include <algorithm>

#include "app/Lasting.h"
#include "state/neighbours/Reports.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr int longestPause = 10'000;  // milliseconds in which the round waits for itself
constexpr Stored<int> isAskedAtOnce{"DONT_SHOW_GOLD_PREVIEW_ANIMATION", Belongs::ToMainGame};

struct LatestOffer {
  bool hadPreview = false;
};

}  // namespace

GoldOffer GoldOffer::Read(const Topic& topic) {
  GoldOffer offer{.hasLightning = topic.IsOn("cancel_ad_strategy/goldblock_noAD_animation_switch")};
  std::string scene = topic.Text("ad_popup/goldblock_popup/popup_type");
  if (scene == "animation_general_with_eliminate") offer.scene = Scene::Clears;
  if (scene == "animation_general_without_eliminate") offer.scene = Scene::Strikes;
  Topic before = topic / "before_ad_strategy", after = topic / "ad_subsequent_reward";
  before.Read("goldblock_pre_animation_time", offer.previewMilliseconds);
  offer.previewMilliseconds = std::clamp(offer.previewMilliseconds, 0, longestPause);
  before.Read("animation_show", offer.preview);
  before.Read("block_num_min", offer.fewestBlocks);
  before.Read("popup_num", offer.judgedAfter);
  before.Read("popup_ctr", offer.takenShare);
  after.Read("max_reward_num", offer.second.most);
  after.Read("doubleblast_rate", offer.second.chance);
  after.Read("second_popup_type", offer.second.dialog);
  return offer;
}

bool GoldOffer::TakePreview(int blocks, int offers, int taken) const {
  return Lasting<LatestOffer>().hadPreview = WantsPreview(blocks, offers, taken);
}
bool GoldOffer::HadPreview() { return Lasting<LatestOffer>().hadPreview; }

bool GoldOffer::WantsPreview(int blocks, int offers, int taken) const {
  constexpr std::string_view topic = "topic-8ewa4vwjj",
                             likesVideos = "first_trigger_adpopup_no_animation_like_rv";
  if (preview == "off") return false;
  if (preview != "on") return hasLightning;
  bool isSettled = isAskedAtOnce.Get() != 0;
  if (blocks < fewestBlocks) {
    Reports::Get().TopicEvent(topic, "first_trigger_adpopup_no_animation_block_num_few");
    if (isSettled) Reports::Get().TopicEvent(topic, likesVideos);
    return false;
  }
  if (!isSettled) {
    if (offers != judgedAfter) return true;
    float share = offers == 0 ? 0 : static_cast<float>(taken) / static_cast<float>(offers);
    if (share <= takenShare) return true;
    isAskedAtOnce.Set(1);
    ManagerLocalData::SaveData();
  }
  Reports::Get().TopicEvent(topic, likesVideos);
  return false;
}

}  // namespace game
