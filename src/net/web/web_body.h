#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace client {

inline constexpr std::size_t kLargestReply = 32u << 20;   // as plain text
inline constexpr std::size_t kLargestPicture = 2u << 20;  // as a file; twice what its pixels take

// How texts travel between the client and the web game server, in both directions.
struct WebBodyForm {
  bool bCompress = true;
  bool bEncipher = false;
  std::string strKey;  // 32 bytes
};

// None for a wrong key, and for a body that was packed otherwise.
std::optional<std::string> PackWebBody(std::string strText, const WebBodyForm& kForm);
std::optional<std::string> UnpackWebBody(std::string strBody, const WebBodyForm& kForm);

// The cipher's key from its setting, a text in Base64.
std::string DecodeWebKey(std::string_view strSetting);

}  // namespace client
