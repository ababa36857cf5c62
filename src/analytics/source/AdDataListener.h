#pragma once
#include <string>

#include "app/SingletonComponent.h"
#include "host/HostMessages.h"

namespace game {

// Hears what the phone itself notes of ads, and hands it to our own servers together with the occasion for
// which the ad came.
class AdDataListener : public SingletonComponent<AdDataListener>, public HostListener {
 public:
  void Created() override;
  void Hear(std::string_view message, const std::string& record) override;
};

}  // namespace game
