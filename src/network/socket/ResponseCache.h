#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "network/socket/Response.h"

namespace OVNetwork {

// Turns what comes into replies. One that is cut at the end of a message waits here for the next.
class ResponseCache {
 public:
  static ResponseCache& GetInstance();
  std::vector<ResponsePtr> Parse(std::string_view data, bool httpConnection);
  void Clear() { _rest.clear(); }

 private:
  std::string _rest;
};

}  // namespace OVNetwork
