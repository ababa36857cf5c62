#pragma once
#include <string>
#include <string_view>

#include "base/Json.h"

namespace OVF {

// How a stored object becomes a text, and the text an object again. Deserialize throws when it can't.
class ISerializer {
 public:
  virtual ~ISerializer() = default;
  virtual std::string Serialize(const engine::Json& object) const = 0;
  virtual engine::Json Deserialize(std::string_view text) const = 0;
};

// The usual one: plain JSON on one line.
class JsonNetSerializer : public ISerializer {
 public:
  std::string Serialize(const engine::Json& object) const override { return object.Text(); }
  engine::Json Deserialize(std::string_view text) const override { return engine::Json::Parse(text); }
};

// How the text is kept from curious eyes. Decode throws when the bytes were encoded otherwise, or cut off.
class IEncryptor {
 public:
  virtual ~IEncryptor() = default;
  virtual std::string Encode(std::string_view bytes) const = 0;
  virtual std::string Decode(std::string_view bytes) const = 0;
};

}  // namespace OVF
