#pragma once

#include <array>
#include <cstdint>

namespace client::string_id {

inline constexpr std::int64_t RunHeroSkillDesc = 20400030;  // of each hero's skill, from 1
// What the special items of each kind give.
inline constexpr std::array<std::int64_t, 6> RunSpecialItems{20800001, 20800001, 20800002,
                                                             20800003, 20800004, 20800005};
inline constexpr std::int64_t RunnerDied = 20800009;
inline constexpr std::int64_t RunnerFell = 20800010;
inline constexpr std::int64_t RunnerIsBack = 20800011;

}  // namespace client::string_id
