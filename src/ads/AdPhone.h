#pragma once
#include <functional>
#include <string>

#include "adevents/Phone.h"
#include "base/Task.h"

namespace game {

// What the collection server of the ads learns about the phone and its player.
class AdPhone : public adevents::Phone {
 public:
  Facts Tell() override;
  Id AdvertisingId() override;
  void AskAdvertisingId(std::function<void(const Id&)> answered) override;
  Id CustomerId() override;
  std::string AppsFlyerId() override;
  InstallOrigin Origin() override;

 private:
  engine::Task<> FindAdvertisingId(std::function<void(const Id&)> found);
  engine::Tasks _tasks;
};

}  // namespace game
