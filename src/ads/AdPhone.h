#pragma once
#include <string>

#include "adevents/Phone.h"

namespace game {

// What the collection server of the ads learns about the phone and its player.
class AdPhone : public adevents::Phone {
 public:
  Facts Tell() override;
  Id AdvertisingId() override;
  Id CustomerId() override;
  std::string AppsFlyerId() override;
  InstallOrigin Origin() override;
};

}  // namespace game
