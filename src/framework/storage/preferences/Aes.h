#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace OVF {

// The cipher for whatever shouldn't be readable: blocks of 16 bytes, the last one filled up (PKCS#7). The key
// has 16, 24 or 32 bytes. None when the bytes were never encrypted with this key, or the key has no such
// length.
class Aes {
 public:
  enum class Mode { Cbc, Ecb };  // only Cbc uses the start value `iv` of 16 bytes
  static std::optional<std::string> Encrypt(Mode mode, std::string_view key, std::string_view iv,
                                            std::string_view bytes);
  static std::optional<std::string> Decrypt(Mode mode, std::string_view key, std::string_view iv,
                                            std::string_view bytes);
};

}  // namespace OVF
