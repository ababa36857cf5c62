#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace adevents {

// The words in which ads are reported. Each enumeration has its texts in the same order in Names.cpp.

enum class EventName {
  RequestSummary,
  AdChance,
  AdImpression,
  AdClick,
  AdReturn,
  AdReward,
  DeviceEvent,
  SlotEvent,
  SessionDurationEvent
};
enum class AdFormat { Interstitial, Banner, Mrec, Native, RewardedVideo, Splash };
// A moment in the game at which an ad could be shown.
enum class AdChance {
  BannerBottom,
  BannerTop,
  LevelStart,
  LevelComplete,
  PartComplete,
  SessionStart,
  ExtraCoin,
  ExtraBooster,
  FreeCoin,
  FreeBooster,
  Replay,
  ExtraStep,
  LimitedFeature,
  NativeBanner,
  NativeCard
};

std::string_view NameOf(EventName name);
std::string_view NameOf(AdFormat format);
std::string_view NameOf(AdChance chance);
uint32_t TypeOf(EventName name);
AdFormat FormatOf(std::string_view label);  // as the ad service writes it: "REWARDED"

// The one name under which an ad network is known, whatever the ad service calls it today.
std::string NetworkName(std::string_view name);
std::string ErrorName(int code);

}  // namespace adevents
