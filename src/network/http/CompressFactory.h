#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace OVNetwork {

enum class CompressType : uint8_t { None, Gzip, Zip };

// One way to make bytes fewer, and to get them back. What cannot be read throws std::runtime_error.
class ICompress {
 public:
  virtual ~ICompress() = default;
  // None when it isn't worth it.
  virtual std::optional<std::string> Compress(std::string_view source) const = 0;
  virtual std::string Decompress(std::string_view source, size_t offset = 0) const = 0;
};

// Who can do it: Gzip for posts, Zip for what comes and goes on the socket.
class CompressFactory {
 public:
  static const ICompress& Get(CompressType type);
  static constexpr size_t MinCompressLength = 500;  // a shorter post is sent as it is
};

}  // namespace OVNetwork
