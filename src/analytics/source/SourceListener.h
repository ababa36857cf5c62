#pragma once
#include <string>

#include "app/SingletonComponent.h"
#include "host/HostMessages.h"

namespace game {

// Hears from AppsFlyer who brought the player, and passes it on to everybody who wants to know. The phone
// finds it by the name of its object, which outlives all scenes.
class SourceListener : public SingletonComponent<SourceListener>, public HostListener {
 public:
  void Created() override;
  void Hear(std::string_view message, const std::string& text) override;

 private:
  static void SourceKnown(const std::string& text);
};

}  // namespace game
