#pragma once

#include <cstdint>

// What the numbers in the messages of the games in rooms mean.
namespace client {

// What players in a land of blocks tell each other.
enum class eVoxelWorldActor_Action : std::uint8_t { None, Spawn, Damage, Die, Pick, PickBlock, ChangeBlock, Attack };

// In hide-and-seek the last of them means something else, and there is one more.
enum class eHideSeekActor_Action : std::uint8_t { Transform = 7, PickPlayer = 8 };

// How far a match of hide-and-seek is. Who comes back into it hears so.
struct HideSeekState {
  enum : std::int32_t { Waiting = 0, Selection = 3, Hiding = 4, Seeking = 5, Over = 7 };
};

// The phases that the server leads to. Higher ones are only kept.
inline constexpr std::uint8_t kHidePhase = 1, kSeekPhase = 2;

// Why a match has ended.
enum class eHideSeekResult : std::int32_t {
  None = -1,
  Draw,       // somebody left before the seeking
  TimeOver,   // the hiders win
  AllCaught,  // the seeker wins
  SeekerOut   // the hiders win
};

}  // namespace client
