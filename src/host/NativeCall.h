#pragma once
#include "base/Ref.h"
#include "host/HostMessages.h"
#include "scene/Component.h"

namespace game {

// Hears what the phone has to say, on the object "PlatformBridge", which outlives all scenes: the player is
// back from an ad, has agreed to the tracking, the remote configuration has arrived.
class NativeCall : public engine::Component, public HostListener {
 public:
  static NativeCall* Instance();  // null before the first scene

  void Created() override;
  void Hear(std::string_view message, const std::string& text) override;

  // Also called by the ads, whose own consent screen tells nobody else. Once in a session is enough.
  void OnGDPRGranted();
  // The phone asks the player itself, and he hasn't answered yet. Then nobody else may answer for him.
  static bool IsAskingForConsent();

 private:
  static void OnActivityStart(const std::string& timestamp);
  bool _isGranted = false, _isAsking = false;
};

}  // namespace game
