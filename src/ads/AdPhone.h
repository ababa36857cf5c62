#pragma once
#include "adevents/Phone.h"
#include "adevents/Settings.h"

namespace game {

// What the collection server of the ads learns about the phone and its player.
class AdPhone : public adevents::Phone {
 public:
  AdPhone() { NoteOrigin(); }
  // Whoever brought the player is known some time after the first start.
  void NoteOrigin();

  Facts Tell() override;
  Id AdvertisingId() override;
  Id CustomerId() override;
  std::string AppsFlyerId() override;
  InstallOrigin Origin() override { return _origin.Get(); }

 private:
  adevents::Shared<InstallOrigin> _origin;
};

}  // namespace game
