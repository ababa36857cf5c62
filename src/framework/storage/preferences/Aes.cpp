#include "storage/preferences/Aes.h"

#include <openssl/evp.h>

#include <memory>

namespace OVF {

namespace {

enum Direction { Decrypting = 0, Encrypting = 1 };

const EVP_CIPHER* CipherFor(Aes::Mode mode, size_t keyLength) {
  bool cbc = mode == Aes::Mode::Cbc;
  switch (keyLength) {
    case 16:
      return cbc ? EVP_aes_128_cbc() : EVP_aes_128_ecb();
    case 24:
      return cbc ? EVP_aes_192_cbc() : EVP_aes_192_ecb();
    case 32:
      return cbc ? EVP_aes_256_cbc() : EVP_aes_256_ecb();
    default:
      return nullptr;
  }
}

const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

std::optional<std::string> Run(Direction direction, Aes::Mode mode, std::string_view key, std::string_view iv,
                               std::string_view bytes) {
  const EVP_CIPHER* cipher = CipherFor(mode, key.size());
  if (!cipher || (mode == Aes::Mode::Cbc && iv.size() != 16)) return {};
  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> run(EVP_CIPHER_CTX_new(),
                                                                      &EVP_CIPHER_CTX_free);
  std::string result(bytes.size() + 16, '\0');
  auto out = reinterpret_cast<unsigned char*>(result.data());
  int length = 0, rest = 0;
  bool done = EVP_CipherInit_ex(run.get(), cipher, nullptr, Bytes(key), Bytes(iv), direction) == 1 &&
              EVP_CipherUpdate(run.get(), out, &length, Bytes(bytes), static_cast<int>(bytes.size())) == 1 &&
              EVP_CipherFinal_ex(run.get(), out + length, &rest) == 1;
  if (!done) return {};
  result.resize(static_cast<size_t>(length + rest));
  return result;
}

}  // namespace

std::optional<std::string> Aes::Encrypt(Mode mode, std::string_view key, std::string_view iv,
                                        std::string_view bytes) {
  return Run(Encrypting, mode, key, iv, bytes);
}
std::optional<std::string> Aes::Decrypt(Mode mode, std::string_view key, std::string_view iv,
                                        std::string_view bytes) {
  return Run(Decrypting, mode, key, iv, bytes);
}

}  // namespace OVF
