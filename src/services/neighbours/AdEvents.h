#pragma once
#include <string_view>

#include "state/neighbours/Neighbour.h"

namespace game {

// The reports of all ads to those who sold them.
class AdEvents : public Neighbour<AdEvents> {
 public:
  virtual void Init(std::string_view /*appInstanceId*/, bool /*isTest*/) {}
  virtual bool IsReady() { return true; }
  virtual void SetAppInstanceId(std::string_view /*id*/) {}
};

}  // namespace game
