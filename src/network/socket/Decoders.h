#pragma once
#include "base/Json.h"
#include "network/socket/Response.h"

namespace OVNetwork {

// What the data of a reply means. Null when there is none, or when the request failed.
class IDecode {
 public:
  virtual ~IDecode() = default;
  virtual engine::Json Decode(const Response& response) const = 0;
};

class JsonDecode : public IDecode {  // a table
 public:
  engine::Json Decode(const Response& response) const override;
};
class StringDecode : public IDecode {
 public:
  engine::Json Decode(const Response& response) const override;
};

}  // namespace OVNetwork
