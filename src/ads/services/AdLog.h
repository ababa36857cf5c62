#pragma once
#include <array>
#include <string_view>
#include <utility>

#include "ads/services/AdServices.h"
#include "state/LogTag.h"

namespace game {

// What developers read in the log about the ads of one format. Players' phones say nothing, and it costs them
// nothing.
struct AdLog {
  std::string_view tag;
  std::array<std::string_view, 8> news{};  // how each kind of it begins, by AdEvent

  // Whatever a service tells comes by here.
  void Hear(const AdNews& heard) const;

  template <class... T>
  void Say(fmt::format_string<T...> form, T&&... items) const {
    LogTag{tag}(form, std::forward<T>(items)...);
  }
};

inline constexpr AdLog allAdsLog{"AppLovinMediationAdapter-------"};  // of all formats together

}  // namespace game
