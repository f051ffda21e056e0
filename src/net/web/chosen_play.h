#pragma once

#include <cstdint>

namespace client {

enum class eHeroDefine : std::int32_t { None, Zunder, Tobbel, Korrin, Pemma };

// What the lobby has chosen for the next play, beside the game itself.
struct ChosenPlay {
  inline static eHeroDefine ms_iSelectCharacter = eHeroDefine::None;
  inline static std::int32_t ms_iDifficultyLevel = 1;  // from 1
};

}  // namespace client
