#pragma once

#include <string_view>

#include "engine/core/text.h"

namespace client {

inline constexpr int kLongestNickname = 8;  // characters

// Fields stop there, and servers take no other one.
inline bool IsNicknameLength(std::string_view strName) {
  return !strName.empty() && engine::toUtf32(strName).size() <= kLongestNickname;
}

}  // namespace client
