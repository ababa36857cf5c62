/*
 * Compares dotted versions number by number, and sets the app's version and today's date against
 * values from the configuration. IsOutdated and MustUpgrade answer separately: the second looks at
 * the date alone, so a caller has to ask both.
 */
#include "services/dialogs/upgrade/AppVersion.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <string>

#include "base/DateTime.h"
#include "host/PlatformBridge.h"

namespace game {

using engine::DateTime;

namespace {

// Cuts the first part off `version`: "1.10.0" gives 1 and leaves "10.0". An empty part counts as
// 0; one that isn't wholly a number, or doesn't fit an int, gives nullopt.
std::optional<int> TakeNumber(std::string_view& version) {
  int number = 0;
  std::string_view part = version.substr(0, version.find('.'));
  auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), number);
  // The last part has no dot after it, so the extra 1 must not reach past the end.
  version.remove_prefix(std::min(part.size() + 1, version.size()));
  if (part.empty()) return 0;
  return error == std::errc() && end == part.data() + part.size() ? std::optional(number) : std::nullopt;
}

}  // namespace

bool AppVersion::IsBefore(std::string_view version, std::string_view other) {
  std::string_view left = version, right = other;
  // The shorter version is filled up with zeros, so "1.2" equals "1.2.0". "1.9.0" and "1.10.0" are
  // decided by 9 < 10.
  while (!left.empty() || !right.empty()) {
    auto a = TakeNumber(left), b = TakeNumber(right);
    // Compares the complete strings as text, not just what is left of them.
    if (!a || !b) return version < other;
    if (*a != *b) return *a < *b;
  }
  return false;
}

bool AppVersion::IsOutdated() {
  return IsBefore(PlatformBridge::GetAppVersionName(),
                  PlatformBridge::getConfigString("Application.CheckVersion.Version", "1.0.0"));
}

bool AppVersion::MustUpgrade() {
  std::string end = PlatformBridge::getConfigString("Application.CheckVersion.EndTime", "2023-2-2");
  if (auto day = DateTime::Parse(end)) return DateTime::Today() >= *day;
  return DateTime::Today().ToString("yyyy-M-d") >= end;
}

}  // namespace game
