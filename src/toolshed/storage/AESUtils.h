#pragma once
#include <string>
#include <string_view>

#include "storage/preferences/Aes.h"

namespace game {

// Texts as encrypted Base64 and back. Key and start value have 16 bytes: a longer text is cut off, a shorter
// one filled up with zeros.
class AESUtils {
 public:
  using Mode = OVF::Aes::Mode;
  enum class Padding { Pkcs7, Zeros, None };  // of the last block; zeros are still there after decrypting
  struct Result {
    bool isDone;
    std::string text;  // or why it isn't
  };
  struct Cipher {
    std::string key, iv;
    Padding padding = Padding::Pkcs7;
    Mode mode = Mode::Cbc;
  };
  static Result AESEncrypt(std::string_view text, Cipher cipher);
  static Result AESDecrypt(std::string_view base64, Cipher cipher);
};

}  // namespace game
