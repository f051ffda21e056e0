/*
 * Names the numbers under which the game's texts are looked up, for example with
 * StringManager::GetString. The numbers must agree with the string table, and a text with
 * placeholders needs its arguments in the order noted beside it, so a changed order has to be
 * followed by the callers.
 */
#pragma once

#include <cstdint>

namespace client::string_id {

inline constexpr std::int64_t Coins = 20100112;
inline constexpr std::int64_t ChoosingSeeker = 20100307;
inline constexpr std::int64_t SeekerIs = 20100308;  // {0}: the name
inline constexpr std::int64_t HideNow = 20100309;
inline constexpr std::int64_t StayHidden = 20100310;
inline constexpr std::int64_t SeekNow = 20100311;
inline constexpr std::int64_t PlayerCaught = 20100312;  // {0}: the name, {1}: its side or nothing
inline constexpr std::int64_t WinnerIs = 20100313;      // {0}: the side
inline constexpr std::int64_t SecondsLeft = 20100314;
inline constexpr std::int64_t SeekerSide = 20100315;
inline constexpr std::int64_t HiderSide = 20100316;
inline constexpr std::int64_t CloseResult = 20100317;
inline constexpr std::int64_t Draw = 20100318;
inline constexpr std::int64_t PlayersMissing = 20100324;  // {0}: how many
inline constexpr std::int64_t YouWereCaught = 20100325;
inline constexpr std::int64_t Watching = 20100327;  // {0}: the name

}  // namespace client::string_id
