#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/math.h"

namespace client {

struct MemoryGameConst {
  static constexpr engine::Vec3 XCloseVector{0, 1, 1};  // of a card that turns over
  static constexpr std::string_view UINameColor_Blue = "[7CFAFF]";
  static constexpr std::string_view UINameColor_Red = "[FFBC81]";
  static constexpr std::string_view UISkillTooltip_Damage = "[50FF50]";
  static constexpr std::string_view UITurnStateColor_Blue = "3483F3";
  static constexpr std::string_view UITurnStateColor_Red = "F33436";
  // For how many more turns a ready item counts
  static constexpr std::int32_t ValidTurn_ParamSkill4 = 2;
  static constexpr std::int32_t ValidTurn_ParamSkill5 = 1;
};

// The ready items that are used in the battle itself.
inline constexpr std::int32_t kItemSecondAttack = 4, kItemShield = 5;

inline std::string Colored(std::string_view strColor, std::string_view strText) {
  return std::string(strColor).append(strText).append("[-]");
}

}  // namespace client
