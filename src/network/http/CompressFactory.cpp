#include "network/http/CompressFactory.h"

#include <zlib.h>

#include <algorithm>
#include <stdexcept>

#include "utility/log/Logger.h"

namespace OVNetwork {

namespace {

// Both kinds hold the same packed bytes between another head and end.
constexpr int ZlibWindow = 15, GzipWindow = 15 + 16;
constexpr size_t largestResult = 64 << 20;  // a few bytes can stand for as many as there is memory

std::string Pack(std::string_view source, int window) {
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, window, 8, Z_DEFAULT_STRATEGY) != Z_OK)
    throw std::runtime_error("no memory to compress");
  std::string packed(deflateBound(&stream, source.size()), '\0');
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(source.data()));
  stream.avail_in = static_cast<uInt>(source.size());
  stream.next_out = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_out = static_cast<uInt>(packed.size());
  deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  deflateEnd(&stream);
  return packed;
}

std::string Unpack(std::string_view packed, int window) {
  z_stream stream{};
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
  stream.avail_in = static_cast<uInt>(packed.size());
  if (inflateInit2(&stream, window) != Z_OK) throw std::runtime_error("no memory to decompress");
  std::string text;
  int result = Z_OK;
  while (result == Z_OK && text.size() <= largestResult) {
    char part[16 * 1024];
    stream.next_out = reinterpret_cast<Bytef*>(part);
    stream.avail_out = sizeof part;
    result = inflate(&stream, Z_NO_FLUSH);
    text.append(part, sizeof part - stream.avail_out);
  }
  inflateEnd(&stream);
  if (result != Z_STREAM_END) throw std::runtime_error("expected compressed data");
  return text;
}

struct Identity final : ICompress {
  std::optional<std::string> Compress(std::string_view) const override { return {}; }
  std::string Decompress(std::string_view source, size_t) const override { return std::string(source); }
};
struct Gzip final : ICompress {
  std::optional<std::string> Compress(std::string_view source) const override {
    if (source.size() < CompressFactory::MinCompressLength) return {};
    return Pack(source, GzipWindow);
  }
  std::string Decompress(std::string_view source, size_t offset) const override {
    return Unpack(source.substr(std::min(offset, source.size())), GzipWindow);
  }
};
struct Zip final : ICompress {
  std::optional<std::string> Compress(std::string_view source) const override {
    return Pack(source, ZlibWindow);
  }
  std::string Decompress(std::string_view source, size_t offset) const override {
    return Unpack(source.substr(std::min(offset, source.size())), ZlibWindow);
  }
};

}  // namespace

const ICompress& CompressFactory::Get(CompressType type) {
  static const Gzip gzip;
  static const Zip zip;
  if (type == CompressType::Gzip) return gzip;
  if (type == CompressType::Zip) return zip;
  static const Identity identity = [] {
    game::Utility::Logger("CompressFactory").Log("CompressFactory, Create:  invalid compress type None");
    return Identity();
  }();
  return identity;
}

}  // namespace OVNetwork
