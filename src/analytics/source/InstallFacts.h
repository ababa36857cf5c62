#pragma once
#include <mutex>
#include <string_view>

#include "base/Fields.h"
#include "base/Json.h"
#include "state/neighbours/InstallSource.h"

namespace game {

// What all records of this run together say about the player's way here. Where a newer one says nothing, the
// older one holds.
class InstallFacts {
 public:
  void Take(const engine::Json& record);
  InstallOrigin Get() const;  // on any thread
  // Any other word of theirs, by its name; `otherwise` where there is none that fits.
  template <class T>
  T Get(std::string_view name, T otherwise) const {
    std::lock_guard guard(_lock);
    engine::FromJson(_all[name], otherwise);
    return otherwise;
  }

 private:
  mutable std::mutex _lock;
  engine::Json _all = engine::Json::Object();
  InstallOrigin _origin;
};

}  // namespace game
