#include "network/Digest.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <fstream>
#include <memory>
#include <span>

namespace OVNetwork {

namespace {

std::string Hex(std::span<const unsigned char> bytes) { return fmt::format("{:02x}", fmt::join(bytes, "")); }

class Md5Sum {
 public:
  Md5Sum() { EVP_DigestInit_ex(_context.get(), EVP_md5(), nullptr); }
  void Add(std::string_view bytes) { EVP_DigestUpdate(_context.get(), bytes.data(), bytes.size()); }
  std::string Text() {
    unsigned char sum[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_DigestFinal_ex(_context.get(), sum, &length);
    return Hex({sum, length});
  }

 private:
  std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> _context{EVP_MD_CTX_new(), &EVP_MD_CTX_free};
};

}  // namespace

std::string Digest::Md5(std::string_view text) {
  Md5Sum sum;
  sum.Add(text);
  return sum.Text();
}

std::optional<std::string> Digest::Md5OfFile(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) return {};
  Md5Sum sum;
  char part[64 * 1024];
  while (in.read(part, sizeof part) || in.gcount() > 0) sum.Add({part, static_cast<size_t>(in.gcount())});
  return in.eof() ? std::optional(sum.Text()) : std::nullopt;
}

std::string Digest::HmacSha256(std::string_view key, std::string_view text) {
  unsigned char sum[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
       reinterpret_cast<const unsigned char*>(text.data()), text.size(), sum, &length);
  return Hex({sum, length});
}

}  // namespace OVNetwork
