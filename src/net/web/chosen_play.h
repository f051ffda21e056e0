#pragma once

#include <cstdint>

namespace client {

enum class eHeroDefine : std::int32_t { None, Zunder, Tobbel, Korrin, Pemma };
inline constexpr const char* kHeroNames[] = {"None", "Zunder", "Tobbel", "Korrin", "Pemma"};
inline const auto& enumNames(eHeroDefine) { return kHeroNames; }

// What the lobby has chosen for the next play, beside the game itself.
struct ChosenPlay {
  inline static std::int32_t ms_iSelectCharacter = 0;  // place in the row of heroes, from 0
  inline static std::int32_t ms_iDifficultyLevel = 1;  // from 1
  inline static bool ms_bFirst = true;                 // the lobby begins with its games, not where the last one ended
};

}  // namespace client
