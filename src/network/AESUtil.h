#pragma once
#include <string>
#include <string_view>

namespace game {

// The cipher between the game and its own services: texts in, texts out. The key has 16, 24 or 32 bytes.
// Throws when it hasn't, and when a text was never encrypted with it.
class AESUtil {
 public:
  static std::string Encrypt(std::string_view text, std::string_view key);
  static std::string Decrypt(std::string_view text, std::string_view key);
};

}  // namespace game
