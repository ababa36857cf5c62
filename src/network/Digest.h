#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace OVNetwork {

// Short names for long contents, in small hexadecimal digits.
class Digest {
 public:
  static std::string Md5(std::string_view text);
  // Reads the file piece by piece, so call it on a worker. None when it can't be read.
  static std::optional<std::string> Md5OfFile(const std::filesystem::path& file);
  static std::string HmacSha256(std::string_view key, std::string_view text);
};

}  // namespace OVNetwork
