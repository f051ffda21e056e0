/*
 * Gives the character creation its text numbers as 64-bit compile-time constants, which hold no
 * wording themselves. The values have gaps, so none can be worked out from its neighbour; inline
 * lets many sources include them and share one definition of each.
 */
#pragma once

#include <cstdint>

// The texts of the character creation.
namespace client::string_id {

inline constexpr std::int64_t Create = 20100073;
inline constexpr std::int64_t Random = 20100225;
inline constexpr std::int64_t Preset = 21100044;
inline constexpr std::int64_t Detail = 21100057;
inline constexpr std::int64_t BaseColor = 21100058;
inline constexpr std::int64_t ShadowColor = 21100059;

inline constexpr std::int64_t AskNickname = 20200072;
inline constexpr std::int64_t NicknameEmpty = 20200073;
inline constexpr std::int64_t NicknameOnlyLetters = 20200074;
inline constexpr std::int64_t NicknameNotSent = 20200075;
inline constexpr std::int64_t NicknameTaken = 20200076;
inline constexpr std::int64_t AvatarNotSaved = 20200134;
inline constexpr std::int64_t UnfriendlyWord = 20200178;

}  // namespace client::string_id
