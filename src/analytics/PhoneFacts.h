#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "base/Json.h"

namespace game {

// What our own servers are told about the phone with every record. Copies cost little: each record takes one
// along to the thread that writes it.
class PhoneFacts {
 public:
  // Asks the phone again, once a frame. What it can't tell keeps its last value.
  void Refresh();

  // What the phone says about itself, by name; null until it has been asked.
  const engine::Json& About(std::string_view name) const;

  // How the player came to the game, by the words of whoever brought him; else what the phone says. "" when
  // nobody knows.
  std::string Source(std::string_view name) const;
  // An advertisement's record has arrived, as JSON. It is kept for all later starts; where it says nothing,
  // the older one holds.
  void TakeSource(std::string_view record);

  std::string adId, ip, network, consent = "2";
  std::string brand, model, appsFlyerId, appInstanceId;
  bool isOnWifi = false;
  int64_t millis = 0;  // since 1970, by the phone's clock

 private:
  void LoadSource();
  double _askedAt = -1;
  std::shared_ptr<const engine::Json> _about, _source;
};

}  // namespace game
