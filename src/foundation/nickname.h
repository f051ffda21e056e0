#pragma once

#include <string_view>

#include "engine/core/text.h"

namespace client {

// In characters. Fields stop there, and more isn't shown of what others send.
inline constexpr int kLongestNickname = 8;
inline constexpr int kLongestPetName = 12;
inline constexpr int kLongestTentTitle = 20;

// Servers take no other one.
inline bool IsNicknameLength(std::string_view strName) {
  return !strName.empty() && engine::toUtf32(strName).size() <= kLongestNickname;
}

}  // namespace client
