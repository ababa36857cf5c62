#pragma once
#include <cstdint>
#include <map>

#include "base/Action.h"
#include "scene/Component.h"

namespace game::Utility {

// Runs actions once a given game time has passed. Main thread only.
class CustomUpdate : public engine::Component {
 public:
  static uint64_t Add(double delay, engine::Action<> action);  // the number is for Remove
  static void Remove(uint64_t token);

  void EachFrame(double seconds) override;

 private:
  struct Info {
    double left;
    engine::Action<> action;
  };
  std::map<uint64_t, Info> _infos;
  uint64_t _uid = 0;
};

}  // namespace game::Utility
