#include "host/neighbours/Analytics.h"

#include "host/Host.h"

namespace game {

namespace {

// Without servers of our own the reports can be read in the phone's log.
void Tell(std::string_view name, std::string_view text) {
  std::string texts[]{std::string(name), std::string(text)};
  Host::Current().Call("report", texts);
}

}  // namespace

void ReportChannel::Submit(std::string_view name, const engine::Json& parameters) {
  Tell(name, parameters.IsNull() ? "" : parameters.Text());
}
void ReportChannel::SubmitAd(std::string_view json, std::string_view adChance) { Tell(adChance, json); }
void ReportChannel::SubmitBannerReturn(std::string_view json, std::string_view adChance) {
  Tell(adChance, json);
}

}  // namespace game
