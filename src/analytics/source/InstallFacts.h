#pragma once
#include <mutex>

#include "base/Json.h"
#include "state/neighbours/InstallSource.h"

namespace game {

// What all records of this run together say about the player's way here. Where a newer one says nothing, the
// older one holds.
class InstallFacts {
 public:
  void Take(const engine::Json& record);
  InstallOrigin Get() const;  // on any thread

 private:
  mutable std::mutex _lock;
  engine::Json _all = engine::Json::Object();
  InstallOrigin _origin;
};

}  // namespace game
