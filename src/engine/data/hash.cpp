/*
 * Names a content by the first half of its SHA-256 digest, written as lower-case hex.
 */
#include "engine/data/hash.h"

#include <openssl/evp.h>

#include <array>

namespace engine {

std::string contentHash(std::string_view bytes) {
  std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
  EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
  std::string text;
  // 16 of the 32 bytes, high half first: 0xaf gives "af".
  for (std::size_t i = 0; i < 16; ++i) {
    text += "0123456789abcdef"[digest[i] >> 4];
    text += "0123456789abcdef"[digest[i] & 15];
  }
  return text;
}

}  // namespace engine
