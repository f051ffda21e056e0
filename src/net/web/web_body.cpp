/*
 * Turns plain text into the bytes that travel and back, with unpacking in the reverse order of
 * packing.
 */
#include "net/web/web_body.h"

#include <utility>

#include "engine/data/cipher.h"
#include "engine/data/compress.h"
#include "foundation/game_util.h"

namespace client {
namespace {

constexpr int kLevel = 2;  // requests are short: speed counts

}  // namespace

std::optional<std::string> PackWebBody(std::string strText, const WebBodyForm& kForm) {
  std::optional<std::string> body = std::move(strText);
  if (kForm.bCompress) body = engine::compress(*body, kLevel);
  // Comes second because enciphered bytes hardly shrink; after a failed compression it is skipped.
  if (body && kForm.bEncipher) body = engine::encipher(*body, kForm.strKey);
  return body;
}

std::optional<std::string> UnpackWebBody(std::string strBody, const WebBodyForm& kForm) {
  std::optional<std::string> text = std::move(strBody);
  if (kForm.bEncipher) text = engine::decipher(*text, kForm.strKey);
  // The limit of 32 << 20 = 33,554,432 bytes is for the decompressed text, not for the body that
  // arrived.
  if (text && kForm.bCompress) text = engine::decompress(*text, kLargestReply);
  return text;
}

std::string DecodeWebKey(std::string_view strSetting) { return GameUtil::Base64Decoding(strSetting); }

}  // namespace client
