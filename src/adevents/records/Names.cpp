/*
 * Translates between enumerations, numbers and the texts used in reports by looking them up in
 * constant tables. NameOf uses the enumerator's value as an index, while FormatOf, NetworkName and
 * ErrorName search from the front and fall back to something usable when nothing fits. The tables
 * don't change, so no call depends on an earlier one.
 */
#include "adevents/records/Names.h"

#include <algorithm>
#include <utility>

#include "base/Strings.h"

namespace adevents {

namespace {

// An enumerator added or moved in Names.h has to be added or moved here too, or the names behind
// it shift; one without a text would read past the end.
constexpr std::string_view eventNames[] = {"request_summary", "ad_chance",  "ad_impression",
                                           "ad_click",        "ad_return",  "ad_reward",
                                           "device_event",    "slot_event", "session_duration_event"};
constexpr std::string_view formatNames[] = {"interstitial", "banner",        "mrec",
                                            "native",       "rewardedvideo", "splash"};
constexpr std::string_view chanceNames[] = {
    "bnr_bottom",       "bnr_top",       "int_levelstart",     "int_levelcomplete", "int_partcomplete",
    "int_sessionstart", "rwd_extracoin", "rwd_extrabooster",   "rwd_freecoin",      "rwd_freebooster",
    "rwd_replay",       "rwd_extrastep", "rwd_limitedfeature", "nat_bnr",           "nat_card"};

// Splash has no label here; FormatOf gives it for whatever isn't found, "inter" in small letters
// included.
constexpr std::pair<std::string_view, AdFormat> formatLabels[] = {{"BANNER", AdFormat::Banner},
                                                                  {"NATIVE", AdFormat::Native},
                                                                  {"MREC", AdFormat::Mrec},
                                                                  {"INTER", AdFormat::Interstitial},
                                                                  {"REWARDED", AdFormat::RewardedVideo}};

using Pair = std::pair<std::string_view, std::string_view>;
// Searched from the front, each as a part of the given name, so when a name contains two of these
// the earlier one wins. They have to be in small letters, because the name is lowered before the
// search.
constexpr std::string_view networks[] = {"admob",       "applovin", "facebook", "unity",     "inmobi",
                                         "ironsource",  "vungle",   "tapjoy",   "adcolony",  "pubnative",
                                         "inneractive", "smaato",   "amazon",   "mintegral", "dfp"};
// Tried after the list above. Each second text is one of the names in it, so "Fyber" and
// "Inneractive" are reported as one network.
constexpr Pair otherNames[] = {{"verve", "pubnative"},
                               {"fyber", "inneractive"},
                               {"dt exchange", "inneractive"},
                               {"google ad manager", "dfp"},
                               {"liftoff monetize", "vungle"}};

constexpr std::pair<int, std::string_view> errors[] = {{-1, "Unspecified"},
                                                       {204, "NoFill"},
                                                       {-5001, "AdLoadFailed"},
                                                       {-4205, "AdDisplayFailed"},
                                                       {-1000, "NetworkError"},
                                                       {-1001, "NetworkTimeout"},
                                                       {-1009, "NoNetwork"},
                                                       {-23, "FullscreenAdAlreadyShowing"},
                                                       {-24, "FullscreenAdNotReady"},
                                                       {-5601, "NoActivity"},
                                                       {-5602, "DontKeepActivitiesEnabled"}};

}  // namespace

std::string_view NameOf(EventName name) { return eventNames[static_cast<size_t>(name)]; }
std::string_view NameOf(AdFormat format) { return formatNames[static_cast<size_t>(format)]; }
std::string_view NameOf(AdChance chance) { return chanceNames[static_cast<size_t>(chance)]; }

AdFormat FormatOf(std::string_view label) {
  auto found = std::ranges::find(formatLabels, label, [](auto& pair) { return pair.first; });
  return found == std::end(formatLabels) ? AdFormat::Splash : found->second;
}

// Type 6 belongs to an event that is no longer reported.
uint32_t TypeOf(EventName name) {
  auto number = static_cast<uint32_t>(name);
  // The first six keep their values, 0 to 5. From there on one is added: DeviceEvent is 6 and
  // becomes 7, SessionDurationEvent is 8 and becomes 9.
  return name < EventName::DeviceEvent ? number : number + 1;
}

std::string NetworkName(std::string_view name) {
  std::string lower = engine::InSmallLetters(name);
  auto isNamed = [&](std::string_view network) { return lower.find(network) != lower.npos; };
  if (auto found = std::ranges::find_if(networks, isNamed); found != std::end(networks))
    return std::string(*found);
  // "DT Exchange" contains none of the names in `networks` and becomes "inneractive" here.
  if (auto found = std::ranges::find_if(otherNames, isNamed, &Pair::first); found != std::end(otherNames))
    return std::string(found->second);
  // An unlisted network keeps its whole name in small letters, so it can still be told apart.
  return lower;
}

std::string ErrorName(int code) {
  auto found = std::ranges::find(errors, code, [](auto& error) { return error.first; });
  // A code without a name goes out as its digits: 204 gives "NoFill", 205 gives "205".
  return found == std::end(errors) ? std::to_string(code) : std::string(found->second);
}

}  // namespace adevents
