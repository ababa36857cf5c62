#pragma once
#include <string>
#include <string_view>

namespace OVF {

// Keeps stored objects from being read or changed with a text editor.
class DefaultEncryptor {
 public:
  // With the key and start value of content/settings/storage.json.
  DefaultEncryptor();
  // Throws std::invalid_argument when one of them has another length.
  DefaultEncryptor(std::string key, std::string iv);

  std::string Encode(std::string_view bytes) const;
  std::string Decode(std::string_view bytes) const;  // throws when they were encoded otherwise, or cut off

 private:
  std::string _key, _iv;
};

}  // namespace OVF
