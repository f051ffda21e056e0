/*
 * Enciphers and deciphers whole texts with AES-256 in ECB mode through OpenSSL. encipher fills the
 * text up to whole blocks and decipher takes the filler off again; both leave the cipher itself to
 * run, which differs only by its direction.
 */
#include "engine/data/cipher.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <cstdint>
#include <limits>
#include <memory>

namespace engine {
namespace {

constexpr std::size_t kBlock = 16;
constexpr std::size_t kKeySize = 32;
enum Direction { kOpen = 0, kSeal = 1 };

struct FreeContext {
  void operator()(EVP_CIPHER_CTX* context) const { EVP_CIPHER_CTX_free(context); }
};

const unsigned char* input(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

// Whole blocks in, as many out.
std::optional<std::string> run(std::string_view text, std::string_view key, Direction direction) {
  // OpenSSL takes the length as an int, and the room for one more block must fit as well.
  if (key.size() != kKeySize || text.size() > std::numeric_limits<int>::max() - kBlock) return std::nullopt;
  const std::unique_ptr<EVP_CIPHER_CTX, FreeContext> context(EVP_CIPHER_CTX_new());
  std::string result(text.size() + kBlock, '\0');
  auto* output = reinterpret_cast<unsigned char*>(result.data());
  int written = 0;
  int rest = 0;
  const bool done =
      EVP_CipherInit_ex(context.get(), EVP_aes_256_ecb(), nullptr, input(key), nullptr, direction) == 1 &&
      EVP_CIPHER_CTX_set_padding(context.get(), 0) == 1 &&
      EVP_CipherUpdate(context.get(), output, &written, input(text), static_cast<int>(text.size())) == 1 &&
      EVP_CipherFinal_ex(context.get(), output + written, &rest) == 1;
  if (!done) return std::nullopt;
  result.resize(static_cast<std::size_t>(written + rest));
  return result;
}

}  // namespace

std::optional<std::string> encipher(std::string_view plain, std::string_view key) {
  // Between 1 and 16, never 0, so that there is always a last byte to hold the number: 20 bytes
  // get 12 more, and 16 bytes get another 16.
  const std::size_t filler = kBlock - plain.size() % kBlock;
  std::string padded(plain);
  padded.resize(plain.size() + filler);
  if (RAND_bytes(reinterpret_cast<unsigned char*>(padded.data() + plain.size()), static_cast<int>(filler)) != 1) {
    return std::nullopt;
  }
  padded.back() = static_cast<char>(filler);
  return run(padded, key, kSeal);
}

std::optional<std::string> decipher(std::string_view sealed, std::string_view key) {
  if (sealed.empty() || sealed.size() % kBlock != 0) return std::nullopt;
  std::optional<std::string> plain = run(sealed, key, kOpen);
  if (!plain) return std::nullopt;
  const std::size_t filler = static_cast<std::uint8_t>(plain->back());
  // At most one block, and the text has at least one, so the subtraction below can't go under
  // zero.
  if (filler == 0 || filler > kBlock) return std::nullopt;
  plain->resize(plain->size() - filler);
  return plain;
}

}  // namespace engine
