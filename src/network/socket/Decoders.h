#pragma once
#include <optional>

#include "base/Fields.h"
#include "network/NetLog.h"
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

// A message of a kind of its own, which reads itself: T::Parse gives none when the bytes are damaged.
template <class T>
class MessageDecode : public IDecode {
 public:
  engine::Json Decode(const Response& response) const override {
    if (!response.IsSuccess() || response.Data().empty()) return {};
    std::optional<T> message = T::Parse(response.Data());
    if (!message) NetLog().ErrorFormat("{} bytes are no such message", response.Data().size());
    return message ? engine::ToJson(*message) : engine::Json();
  }
};

}  // namespace OVNetwork
